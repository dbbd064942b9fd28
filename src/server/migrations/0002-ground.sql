-- How fast a party can have come down, and how often a mimic can have come by.
ALTER TABLE user_dungeon ADD COLUMN walked_until REAL NOT NULL DEFAULT 0; -- in seconds, as unixepoch() counts them
ALTER TABLE user_dungeon ADD COLUMN mimic_room INTEGER NOT NULL DEFAULT 0; -- the last one in which one could come
ALTER TABLE user_dungeon ADD COLUMN mimic_drawn_at TEXT NOT NULL DEFAULT '';

-- Times in which the guild or a part of it is closed. An administrator writes them:
--   sqlite3 guild.db "INSERT INTO maintenance (all_maintenance, start_at, end_at)
--                     VALUES (1, '2027-01-10T02:00:00Z', '2027-01-10T04:00:00Z')"
CREATE TABLE maintenance (
    id                      INTEGER PRIMARY KEY,
    enable                  INTEGER NOT NULL DEFAULT 1,
    all_maintenance         INTEGER NOT NULL DEFAULT 0,
    shop_part_maintenance   INTEGER NOT NULL DEFAULT 0,
    market_part_maintenance INTEGER NOT NULL DEFAULT 0,
    trade_part_maintenance  INTEGER NOT NULL DEFAULT 0, -- the market can be looked at
    priority                INTEGER NOT NULL DEFAULT 0, -- of several at once, only the first counts
    start_at                TEXT NOT NULL CHECK (strftime('%Y-%m-%dT%H:%M:%SZ', start_at) IS start_at),
    end_at                  TEXT NOT NULL CHECK (strftime('%Y-%m-%dT%H:%M:%SZ', end_at) IS end_at),
    content                 TEXT NOT NULL DEFAULT '{
        "en_title": "Maintenance", "ja_title": "メンテナンス", "mode": "localtime",
        "en": "The guild house is closed from {0} to {1}.", "ja": "{0}から{1}までメンテナンス中です。"
    }' CHECK (json_valid(content)),
    labels                  TEXT NOT NULL DEFAULT '[]' CHECK (json_valid(labels))
) STRICT;
