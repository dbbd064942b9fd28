-- Nobody is sent home who has just come. Those who are here already have come long ago.
ALTER TABLE user_adventurer ADD COLUMN joined_at TEXT;
