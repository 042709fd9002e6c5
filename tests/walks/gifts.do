# All rewards for coming back: the daily gift, the event's gift, a rank, mail, two hours away, and the next two days' gifts.
player mid
dismiss
shot gifts_stage.png
tap btn_time_reward
wait "A present for you"
wait 0.5
shot time_reward.png
tap btn_collect
wait 0.4
shot time_reward_opening.png
wait PopupRewardItem
expect ruby == 20030
dismiss
expect no btn_time_reward

tap btn_side_event_gift
wait gift_4
wait 0.5
shot event_gift.png
tap btn_claim
wait PopupRewardItem
expect server.keys >= 510
wait 1
back
wait no btn_claim
tap gift_10
wait "gift of day 10"
wait 0.5
shot gift_detail.png
dismiss

tap btn_side_ranking
wait "Rank 3"
expect list_ranks/"Player1001"
wait 0.5
shot ranks.png
tap btn_type
wait "The top half"
shot rank_rewards.png
tap btn_collect
wait PopupRewardItem
expect ruby == 20630
wait 1
back
expect own_row/"The race is on"
tap tab_2
tap btn_join
wait "The race is on"
drag 360 600 360 1050 0.1
wait 1
drag 360 600 360 1050 0.1
wait 1
drag 360 600 360 1050 0.1
wait "Aldis"
shot ranks_joined.png
dismiss
expect agreed

tap btn_option
tap slot_gift_code
tap textfield
type welcome
tap btn_ok
wait 1
dismiss
tap btn_side_mail
tap "WELCOME"
wait 0.5
shot mail.png
tap PopupMessageDetail/btn_collect
wait PopupRewardItem
expect ruby == 21130
wait 1
back
wait 0.3
shot mail_collected.png
tap btn_delete
wait no "WELCOME"
shot mailbox.png
dismiss

away 7230
wait PopupOfflineReward
expect "02:00"
wait 1
shot offline.png
expect wood > 7E+5
tap btn_ad
wait PopupRewardItem
expect wood > 1.2E+6
dismiss
expect agreed

away 43200
dismiss
tap btn_side_gift
wait btn_claim
wait 0.5
shot daily_gift.png
tap btn_claim
wait PopupRewardItem
dismiss

away 86400
dismiss
tap btn_side_gift
tap btn_claim
wait PopupRewardItem
expect ruby == 21440
wait 1
back
wait no btn_claim
shot daily_gift_week.png
tap btn_change
expect "Give them up and start the next one?"
wait 0.5
shot daily_gift_question.png
tap btn_notice_right
wait btn_claim
dismiss
expect agreed
