# A new player's way to the stage; `make` beside this file plays it.
0.6  shot 1-logo.png
1.3  shot 2-download.png
2.6  shot 3-terms.png
2.7  tap 92 625
3.0  tap 92 560
3.4  tap btn_agree
3.9  shot 4-title.png
4.0  tap btn_login
4.33 shot 5-user-data.png
5.0  shot 6-prologue.png
6.5  shot 7-curtain.png
8.0  shot 8-stage.png
