-- Whoever has left is remembered, so that nobody else comes under his name or with his stories.
CREATE TABLE former_adventurer (
    id         INTEGER PRIMARY KEY,
    user_id    INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    name       TEXT NOT NULL,
    adventurer TEXT NOT NULL
) STRICT;
CREATE INDEX former_adventurer_user ON former_adventurer (user_id);

-- With the player himself goes all that is his.
CREATE TRIGGER user_adventurer_is_remembered AFTER DELETE ON user_adventurer
WHEN EXISTS (SELECT 1 FROM user WHERE id = OLD.user_id)
BEGIN
    INSERT OR REPLACE INTO former_adventurer VALUES (OLD.id, OLD.user_id, OLD.name, OLD.adventurer);
END;
