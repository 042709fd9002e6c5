# A daily quest is paid once, and again the next day; an achievement moves up a level; a milestone is stamped.
player mid
dismiss
shot stage.png
tap btn_quest
tap btn_quest_40300001
wait PopupRewardItem
back
wait btn_quest_40300001/"Done"
shot daily.png

tap "Achievements"
tap btn_quest_40400001
wait PopupRewardItem
back
expect "Lv.2"
shot achievements.png

tap "Adventure Pass"
tap btn_milestone_37
wait PopupRewardItem
back
expect btn_milestone_37/spClear
shot adventure.png
dismiss
expect agreed

away 86400
dismiss
tap btn_quest
tap btn_quest_40300001
wait PopupRewardItem
dismiss
expect agreed
