# Staff use the console, clear a zone from the debug panel, try each test of the test scene, and fight the world boss.
player mid staff
dismiss
tap btn_side_staff
tap textfield
type set_res,Ruby,777,KeyCount,5
tap btn
wait "gm ok"
expect ruby == 777
shot console.png
dismiss

tap btn_test_mode
shot debug_panel.png
tap +1_ZONE
wait zone == 32
wait scene loading
wait scene stage
dismiss
expect agreed

tap btn_test_mode
tap TestMode
wait scene test
shot test_scene.png
tap TEST_Battle
tap "2"
shot test_heroes.png
tap hero_10100301
tap heroSpawn
tap mobSpawn
wait 2
tap resetFormation
shot test_battle.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
tap TEST_STAGE
tap Spawn
expect "영웅을 선택해주세요"
tap box_hero/0
tap "Bram"
tap Spawn
tap box_action/0
tap "Attack"
tap Action
tap Levelup1
tap visible
tap cell_2
tap CommonJson
tap EquipJson
tap ArtiJson
tap HeroJson
shot test_stage.png
tap Button
tap SpW
expect "SpW:0.02"
tap Sprite
shot test_gallery.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
tap RES
tap change
expect "저장할 수 없습니다."
tap item_30100004/0
tap change
expect no resource_30100004
shot test_resources.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
tap PNum
tap +10000
tap ^2
expect "100.00M"
tap >=
expect "TRUE"
shot test_numbers.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
tap AD
expect "AdMob"
tap ad_4/SHOW
wait 2
shot test_ads.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
tap UI
tap +10
tap +
tap btn_ko
tap RESET
expect lbl_body/"입장권"
shot test_texts.png
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap TestMode
wait scene test
guided
tap Tutorial
tap btn_ko
shot test_viewer.png
tap "Gold Wagon_41000"
wait PopupWagon
wait "마차가 다시"
shot test_lesson.png
tap btn_story_skip
tap "Skills_12000"
wait "등급이"
tap btn_story_skip
tap "cartoon_3"
wait "다리는 내 거다"
tap btn_story_skip
tap SceneTest_Close

wait scene stage
dismiss
tap btn_test_mode
tap WB_99999101
wait 0.5
shot world_boss_popup.png
tap btn_enter
tap "OK"
wait scene world-boss
wait 5
shot world_boss.png
back
tap "OK"
wait scene stage
dismiss

tap btn_side_staff
tap btn_onekey_add
wait "gm ok"
expect server.zone == 165
expect gold > 1E+100
dismiss
