# A new player wins the waves, beats the first boss, takes its reward and fights on in zone 2.
player new
wait 1.5
shot zone_title.png
dismiss
wait 4
shot waves.png
tap btn_drop_info
expect "Possible drops"
wait 0.5
shot drops.png
back
tap UIChallengeBoss within 120
shot boss_called.png
wait BossHPBar within 60
wait 4
shot boss.png
wait btn_claim within 60
wait 0.5
shot result.png
tap btn_claim
wait "Tap to continue"
tap 100 640
wait zone >= 2
dismiss
wait UIWaveNavi
wait 8
shot zone_2.png
expect agreed
