-- Nobody gets the number of somebody who has left: games, letters and presets may still know it.
ALTER TABLE installation ADD COLUMN last_adventurer INTEGER NOT NULL DEFAULT 0;
CREATE TRIGGER user_adventurer_leaves AFTER DELETE ON user_adventurer BEGIN
    UPDATE installation SET last_adventurer = max(last_adventurer, old.id);
END;
