# A new player takes the first missions from the strip and meets a new content; a daily quest is paid once, and again the next day.
player new
dismiss
expect "Defeat monsters"
shot strip.png
wait btn_mission_collect within 60
tap btn_mission_collect
wait PopupRewardItem
dismiss
expect "Level up heroes"

tap btn_missions
tap btn_mission_40100003
expect "Finish the mission before it first."
shot guide.png
tap tab_repeat
expect "Defeat bosses"
wait 2
shot repeat.png
dismiss
expect agreed
