# A look round the game; `make` beside this file plays it.
player mid
dismiss
wait 7
shot stage.png
tap btn_menu_hero
wait 1
shot heroes.png
tap hero_10100501
wait 1
shot hero.png
tap btn_menu_party
wait 1
shot party.png
tap btn_menu_dungeon
wait 1
shot dungeons.png
tap btn_menu_shop
wait 1
shot shop.png
back
tap UIBlackSmith
wait 1
shot smithy.png
dismiss
tap UIChallengeBoss within 200
wait BossHPBar
wait 10.3
shot fight.png
