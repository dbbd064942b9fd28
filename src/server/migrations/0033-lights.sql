-- Once only bosses counted, as one light each. Now each light counts that flies, which is eight times as many.
UPDATE user_event_mission_group SET current_progress = current_progress * 8 WHERE event_mission_group_id IN (1, 4);
