-- Event runs as a new season found them. Should the clock have been wrong, they go on.
CREATE TABLE user_dungeon_earlier (
    user_dungeon_id INTEGER PRIMARY KEY REFERENCES user_dungeon ON DELETE CASCADE,
    content         TEXT NOT NULL -- JSON
) STRICT;

-- Like walked_until, for rooms that the guild has never seen.
ALTER TABLE user_dungeon ADD COLUMN explored_until REAL NOT NULL DEFAULT 0;
