# A daily quest pays once, and again the next day; an achievement moves up a level; a milestone is stamped.
player mid
dismiss
tap btn_side_quest
tap btn_quest_40300001
wait PopupRewardItem
wait 0.6
back
wait no PopupRewardItem
tap btn_quest_40300001/"Done"
expect no PopupRewardItem
tap btn_quest_40300002
wait PopupRewardItem
wait 0.6
back
expect no tab_51000/dot
expect tab_52000/dot
shot daily.png

tap "Achievements"
tap btn_quest_40400001
wait PopupRewardItem
wait 0.6
back
wait no PopupRewardItem
expect "Lv.2"
shot achievements.png

tap "Adventure Pass"
tap btn_milestone_37
wait PopupRewardItem
wait 0.6
back
wait no PopupRewardItem
expect btn_milestone_37/spClear
shot adventure.png
dismiss
expect agreed

away 86400
dismiss
tap btn_side_quest
tap btn_quest_40300001
wait PopupRewardItem
dismiss
expect agreed
