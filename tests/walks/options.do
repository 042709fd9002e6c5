# The options open from the stage, lead to the settings, and close with the back key.
player new
dismiss
tap btn_option
expect "Player1001"
shot options.png
tap slot_settings
wait 0.5
shot settings.png
dismiss
expect no "Player ID"
expect agreed
