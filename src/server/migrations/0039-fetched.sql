-- What was earned and not fetched in time comes as a present. Nobody is reminded of what is long ago.
ALTER TABLE user_event_mission_group ADD COLUMN is_paid INTEGER NOT NULL DEFAULT 0;
UPDATE user_event_mission_group SET is_paid = 1;
CREATE INDEX user_event_mission_group_unpaid ON user_event_mission_group (user_id) WHERE NOT is_paid;
