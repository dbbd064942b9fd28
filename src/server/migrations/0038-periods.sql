-- Each season, week and day is counted for itself. A clock that was ahead must not overwrite the one that goes on.
CREATE TABLE counted (
    id                     INTEGER PRIMARY KEY,
    user_id                INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    event_mission_group_id INTEGER NOT NULL,
    began_at               TEXT NOT NULL, -- the season, week or day that is counted
    current_progress       INTEGER NOT NULL DEFAULT 0,
    current_received_event_mission_reward_ids TEXT NOT NULL DEFAULT '[]', -- JSON
    UNIQUE (user_id, event_mission_group_id, began_at)
) STRICT;
INSERT INTO counted SELECT * FROM user_event_mission_group;
DROP TABLE user_event_mission_group;
ALTER TABLE counted RENAME TO user_event_mission_group;
