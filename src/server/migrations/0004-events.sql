-- Events come back. What belongs to an earlier season, week or day stays here and counts no longer.

-- An event whose window the player has opened.
CREATE TABLE user_event_already_read (
    id       INTEGER PRIMARY KEY,
    user_id  INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    event_id INTEGER NOT NULL,
    read_at  TEXT NOT NULL,
    UNIQUE (user_id, event_id)
) STRICT;

CREATE TABLE user_event_mission_group (
    id                     INTEGER PRIMARY KEY,
    user_id                INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    event_mission_group_id INTEGER NOT NULL,
    began_at               TEXT NOT NULL, -- the season, week or day that is counted
    current_progress       INTEGER NOT NULL DEFAULT 0,
    current_received_event_mission_reward_ids TEXT NOT NULL DEFAULT '[]', -- JSON
    UNIQUE (user_id, event_mission_group_id)
) STRICT;

CREATE TABLE user_beginner_mission (
    id                  INTEGER PRIMARY KEY,
    user_id             INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    beginner_mission_id INTEGER NOT NULL,
    cleared             INTEGER NOT NULL DEFAULT 1,
    received            INTEGER NOT NULL DEFAULT 0,
    UNIQUE (user_id, beginner_mission_id)
) STRICT;

-- How deep a player came while a ranking lasted.
CREATE TABLE event_ranking_result (
    id                  INTEGER PRIMARY KEY,
    user_id             INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    event_ranking_id    INTEGER NOT NULL,
    start_at            TEXT NOT NULL,
    end_at              TEXT NOT NULL,
    progress_floor      INTEGER NOT NULL,
    progress_room       INTEGER NOT NULL,
    created_at          TEXT NOT NULL,
    progress_reached_at TEXT NOT NULL,
    is_paid             INTEGER NOT NULL DEFAULT 0,
    UNIQUE (event_ranking_id, end_at, user_id)
) STRICT;
CREATE INDEX event_ranking_result_unpaid ON event_ranking_result (user_id) WHERE NOT is_paid;

CREATE TABLE user_notification (
    user_id         INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    notification_id INTEGER NOT NULL,
    read_at         TEXT NOT NULL,
    PRIMARY KEY (user_id, notification_id)
) STRICT;
