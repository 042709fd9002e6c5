# A boss fight counts everybody's damage, including the wisp's, and shows it in the result.
player new
dismiss
tap UIChallengeBoss within 120
wait BossHPBar within 60
wait 2
tap 500 700
tap 500 700
wait 1
expect UIBattleDPS
shot damage_panel.png
wait btn_claim within 60
tap btn_show_dps
expect "Damage dealt"
wait 0.5
shot damage_popup.png
back
tap btn_claim
wait "Tap to continue"
tap 100 640
wait no UIBattleDPS
