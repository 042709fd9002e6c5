# A new player's way to the stage; `make` beside this file plays it.
0.6  shot 1-logo.png
1.3  shot 2-download.png
2.6  shot 3-terms.png
2.7  tap 92 625
3.0  tap 92 560
3.9  shot 4-title.png
4.0  tap btn_login
4.33 shot 5-user-data.png
6.5  shot 6-prologue.png
tap btn_story_skip
wait 1
tap btn_story_skip
wait scene tutorial
wait 0.2
shot 7-curtain.png
wait scene stage
dismiss
wait 5
shot 8-stage.png
