-- The last mimic. The next one takes its time, however fast the party is.
ALTER TABLE user_dungeon ADD COLUMN mimic_came_at TEXT NOT NULL DEFAULT '';
