-- Columns bear the names of the wire. Amounts that may outgrow every SQL number are text, and so are moments.

-- One row: what belongs to this installation for good.
CREATE TABLE installation (
    crypto_key TEXT NOT NULL -- the client hides its settings with it, so another one would lose them
) STRICT;
INSERT INTO installation VALUES (lower(hex(randomblob(12))));

CREATE TABLE user (
    id                   INTEGER PRIMARY KEY,
    uid                  TEXT NOT NULL UNIQUE, -- names the account at sign-in
    user_hash            TEXT NOT NULL UNIQUE, -- shown to everybody
    guest_digest         TEXT UNIQUE,          -- of the secret that a guest signs in with
    email                TEXT UNIQUE,
    password             TEXT,                 -- salted and hashed
    wrong_passwords      INTEGER NOT NULL DEFAULT 0,
    locked_until         TEXT,
    reset_digest         TEXT,                 -- of the token that sets one new password
    reset_until          TEXT,
    name                 TEXT NOT NULL DEFAULT '',
    tutorial_end         INTEGER NOT NULL DEFAULT 0,
    current_tutorial_id  INTEGER,
    entered_dungeon_id   INTEGER NOT NULL DEFAULT 0,
    beginner_mission_end INTEGER NOT NULL DEFAULT 0,
    last_visit           TEXT NOT NULL DEFAULT '',    -- when that day began
    visits               INTEGER NOT NULL DEFAULT 0,  -- on how many days
    created_at           TEXT NOT NULL,
    updated_at           TEXT NOT NULL
) STRICT;

CREATE TABLE session (
    id           INTEGER PRIMARY KEY,
    user_id      INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    client       TEXT NOT NULL,
    token_digest TEXT NOT NULL UNIQUE,
    report_token TEXT NOT NULL,
    last_hash    TEXT NOT NULL DEFAULT '',
    last_reply   TEXT NOT NULL DEFAULT '',
    expires_at   TEXT NOT NULL
) STRICT;
CREATE INDEX session_user ON session (user_id);

-- Codes sent by letter. Only their digests are kept.
CREATE TABLE code (
    purpose    TEXT NOT NULL,
    address    TEXT NOT NULL, -- an e-mail address, or the id of a signed-in player
    digest     TEXT NOT NULL,
    tries      INTEGER NOT NULL DEFAULT 0,
    sent_at    TEXT NOT NULL,
    expires_at TEXT NOT NULL,
    PRIMARY KEY (purpose, address)
) STRICT;

CREATE TABLE user_term (
    id         INTEGER PRIMARY KEY,
    user_id    INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    term_id    INTEGER NOT NULL,
    created_at TEXT NOT NULL,
    updated_at TEXT NOT NULL,
    UNIQUE (user_id, term_id)
) STRICT;

CREATE TABLE user_privacy_policy (
    id                INTEGER PRIMARY KEY,
    user_id           INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    privacy_policy_id INTEGER NOT NULL,
    created_at        TEXT NOT NULL,
    updated_at        TEXT NOT NULL,
    UNIQUE (user_id, privacy_policy_id)
) STRICT;

CREATE TABLE user_point (
    user_id INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    asset   TEXT NOT NULL,
    balance TEXT NOT NULL,
    PRIMARY KEY (user_id, asset)
) STRICT;

CREATE TABLE user_dungeon (
    id                              INTEGER PRIMARY KEY,
    user_id                         INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    dungeon_id                      INTEGER NOT NULL,
    ap                              TEXT NOT NULL DEFAULT '0',
    mp                              INTEGER NOT NULL DEFAULT 0,
    player_level                    TEXT NOT NULL DEFAULT '1',
    skill_point                     INTEGER NOT NULL DEFAULT 0,
    elevator_key                    INTEGER NOT NULL DEFAULT 0,
    last_skill_point_get_place      INTEGER NOT NULL DEFAULT 0,
    gold                            TEXT NOT NULL DEFAULT '0',
    current_floor                   INTEGER NOT NULL DEFAULT 1,
    current_room                    INTEGER NOT NULL DEFAULT 1,
    deepest_prestige_floor          INTEGER NOT NULL DEFAULT 1,
    deepest_prestige_room           INTEGER NOT NULL DEFAULT 1,
    deepest_reach_floor             INTEGER NOT NULL DEFAULT 1,
    deepest_reach_room              INTEGER NOT NULL DEFAULT 1,
    reach_deepest_progress_at       TEXT NOT NULL,
    current_enemy_num               INTEGER NOT NULL DEFAULT 1,
    recovered_prestige_num          INTEGER NOT NULL DEFAULT 0,
    appear_teleporter_in_current_room INTEGER NOT NULL DEFAULT 0,
    mimic_open_num_in_term          INTEGER NOT NULL DEFAULT 0,
    mimic_term_sum_of_room_num      INTEGER NOT NULL DEFAULT 0,
    created_at                      TEXT NOT NULL,
    updated_at                      TEXT NOT NULL,
    prestige_num                    INTEGER NOT NULL DEFAULT 0,
    prestige_restore_num            INTEGER NOT NULL DEFAULT 0,
    minimum_prestige_sum_of_room_num INTEGER NOT NULL DEFAULT 0,
    active_at                       TEXT NOT NULL, -- the last sign of play, from which the time away counts
    awaits_entry                    INTEGER NOT NULL DEFAULT 0, -- reports still tell of a run that is over
    UNIQUE (user_id, dungeon_id)
) STRICT;

CREATE TABLE user_adventurer (
    id                           INTEGER PRIMARY KEY,
    user_id                      INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    name                         TEXT NOT NULL,
    introduction_num             INTEGER NOT NULL DEFAULT 0,
    proficiency_num              INTEGER NOT NULL DEFAULT 1,
    proficiency_experience       INTEGER NOT NULL DEFAULT 0,
    alchemical_power             REAL NOT NULL DEFAULT 0,
    mining_power                 REAL NOT NULL DEFAULT 0,
    last_updated_mining_power_at TEXT,
    adventurer                   TEXT NOT NULL -- who it is, as JSON: never changes but for the passive skills
) STRICT;
CREATE INDEX user_adventurer_user ON user_adventurer (user_id);

CREATE TABLE user_dungeon_adventurer (
    id                                   INTEGER PRIMARY KEY,
    user_dungeon_id                      INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    user_adventurer_id                   INTEGER NOT NULL REFERENCES user_adventurer ON DELETE CASCADE,
    current_adventurer_status_id         INTEGER,
    current_adventurer_status_enable_at  TEXT NOT NULL DEFAULT '',
    UNIQUE (user_dungeon_id, user_adventurer_id)
) STRICT;
CREATE INDEX user_dungeon_adventurer_adventurer ON user_dungeon_adventurer (user_adventurer_id);

CREATE TABLE user_dungeon_party_slot (
    id                         INTEGER PRIMARY KEY,
    user_dungeon_id            INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    party_slot_id              INTEGER NOT NULL,
    enable                     INTEGER NOT NULL DEFAULT 1,
    level                      TEXT NOT NULL DEFAULT '1',
    user_dungeon_adventurer_id INTEGER NOT NULL REFERENCES user_dungeon_adventurer,
    UNIQUE (user_dungeon_id, party_slot_id)
) STRICT;
CREATE INDEX user_dungeon_party_slot_adventurer ON user_dungeon_party_slot (user_dungeon_adventurer_id);

CREATE TABLE user_party_preset (
    id                      INTEGER PRIMARY KEY,
    user_id                 INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    preset_num              INTEGER NOT NULL,
    name                    TEXT NOT NULL DEFAULT '',
    user_party_preset_slots TEXT NOT NULL, -- JSON
    UNIQUE (user_id, preset_num)
) STRICT;

CREATE TABLE user_dungeon_active_skill (
    id              INTEGER PRIMARY KEY,
    user_dungeon_id INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    active_skill_id INTEGER NOT NULL,
    level           INTEGER NOT NULL,
    UNIQUE (user_dungeon_id, active_skill_id)
) STRICT;

CREATE TABLE user_dungeon_skillboard (
    id              INTEGER PRIMARY KEY,
    user_dungeon_id INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    skillboard_id   INTEGER NOT NULL,
    level           INTEGER NOT NULL,
    UNIQUE (user_dungeon_id, skillboard_id)
) STRICT;

CREATE TABLE user_dungeon_legacy_item (
    id              INTEGER PRIMARY KEY,
    user_dungeon_id INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    legacy_item_id  INTEGER NOT NULL,
    level           INTEGER NOT NULL DEFAULT 1 CHECK (level >= 1),
    UNIQUE (user_dungeon_id, legacy_item_id)
) STRICT;

CREATE TABLE user_dungeon_mimic (
    id              INTEGER PRIMARY KEY,
    user_dungeon_id INTEGER NOT NULL REFERENCES user_dungeon ON DELETE CASCADE,
    mimic_id        INTEGER NOT NULL,
    can_open        INTEGER NOT NULL DEFAULT 1,
    today_open_num  INTEGER NOT NULL DEFAULT 0,
    opened_at       TEXT,
    UNIQUE (user_dungeon_id, mimic_id)
) STRICT;

CREATE TABLE user_dungeon_management (
    id          INTEGER PRIMARY KEY,
    user_id     INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    dungeon_id  INTEGER NOT NULL,
    reset_count INTEGER NOT NULL DEFAULT 0,
    UNIQUE (user_id, dungeon_id)
) STRICT;

CREATE TABLE user_item (
    id      INTEGER PRIMARY KEY,
    user_id INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    item_id INTEGER NOT NULL,
    num     INTEGER NOT NULL CHECK (num >= 0),
    UNIQUE (user_id, item_id)
) STRICT;

CREATE TABLE user_item_box (
    id             INTEGER PRIMARY KEY AUTOINCREMENT, -- the client takes a greater id for news
    user_id        INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    item_box_id    INTEGER NOT NULL,
    opened         INTEGER NOT NULL DEFAULT 0,
    checked_trap   TEXT NOT NULL DEFAULT '',
    confirmed_trap TEXT NOT NULL DEFAULT '',
    openable_at    TEXT NOT NULL DEFAULT ''
) STRICT;
CREATE INDEX user_item_box_user ON user_item_box (user_id, id);

CREATE TABLE user_present_box (
    id          INTEGER PRIMARY KEY,
    user_id     INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    rewards     TEXT NOT NULL, -- JSON, as are title and content
    title       TEXT NOT NULL,
    content     TEXT NOT NULL,
    start_at    TEXT NOT NULL,
    end_at      TEXT NOT NULL,
    received_at TEXT
) STRICT;
CREATE INDEX user_present_box_user ON user_present_box (user_id);

-- A new passive skill that was paid for and waits for the player's yes or no.
CREATE TABLE passive_skill_draw (
    id                  INTEGER PRIMARY KEY,
    user_id             INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    user_adventurer_id  INTEGER NOT NULL REFERENCES user_adventurer ON DELETE CASCADE,
    adventurer_skill_id INTEGER NOT NULL,
    passive_skill_index INTEGER NOT NULL,
    base_effect_param   REAL NOT NULL,
    item_id             INTEGER NOT NULL,
    is_open             INTEGER NOT NULL DEFAULT 1
) STRICT;
CREATE INDEX passive_skill_draw_user ON passive_skill_draw (user_id) WHERE is_open;
