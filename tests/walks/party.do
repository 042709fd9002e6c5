# The party screen: heroes are placed, and everything that strengthens the party is upgraded.
player mid
dismiss
tap btn_menu_party
wait btn_tree_2
wait 1
shot party_passives.png

# Kaja takes Aldric's place.
tap btn_position_4
wait list_heroes
wait 1
shot party_picker.png
tap list_heroes/hero_10100402
wait no list_heroes
shot party_swapped.png

# A fourth supporter.
tap btn_support
tap btn_supporter_4
wait 1
expect hero_10100305/"Party Health"
shot party_supporter_picker.png
tap list_heroes/hero_10100305
wait no list_heroes
shot party_supporters.png
tap btn_hide_support
expect "4/4"

# A passive, and the total of all passives.
tap btn_passive_30800001
tap btn_passive_raise
wait "Attack +6.0%"
wait 1
shot party_passive_popup.png
tap btn_close
expect "Lv.21"
tap btn_passive_30800003
wait "Its row opens at 20 levels"
shot party_passive_locked.png
back
tap btn_info
wait stat_201
wait 0.5
shot party_stats.png
tap btn_hide

# The first formation reaches level 10, which unlocks the second.
tap btn_equipped_group
wait card_group_51001001
shot party_groups.png
tap card_group_51001001/btn_group_details
tap btn_group_raise
wait "Lv.10"
wait 1
shot party_group_popup.png
back
tap card_group_51001002/btn_group_action
wait 1
shot party_group_offer.png
tap btn_group_raise
tap btn_group_equip
back
expect card_group_51001002/uiEquip
tap card_group_51001001/btn_group_action
expect card_group_51001001/uiEquip
tap card_group_51001002/btn_group_action
expect card_group_51001002/uiEquip
tap btn_summary
wait 1
expect "Attack (owned effect)"
shot party_group_summary.png
tap 360 400

# An artifact is built up and graded up.
tap "Artifacts"
wait btn_artifact_1
shot artifact_tab.png
tap btn_artifact_1
wait 1
shot artifact_selected.png
tap btn_artifact_raise
tap btn_artifact_grade
wait 1
shot artifact_grade_popup.png
tap btn_accept
wait PopupItemUpgrade
wait 2
shot artifact_graded.png
dismiss

# A fourth slot is bought and filled; the new artifact is immediately exchanged for another.
tap btn_artifact_4
wait 1
shot artifact_buy.png
tap btn_buy_slot
wait PopupArtifactMake
wait 1
shot artifact_make.png
tap btn_accept
wait 0.9
shot artifact_forging.png
wait btn_keep
wait 1
shot artifact_made.png
tap btn_change_again
wait no btn_keep
tap btn_keep
wait PopupItemUpgrade
dismiss

# So is an old artifact.
tap btn_artifact_2
tap btn_artifact_change
wait 1
shot artifact_change.png
tap btn_accept
tap btn_keep
dismiss
expect agreed

# The new party takes the field.
tap btn_menu_close
wait 15
shot party_field.png
expect agreed
