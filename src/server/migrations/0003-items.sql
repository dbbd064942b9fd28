-- What really guards a box whose trap was looked for. What the party believes stands in checked_trap.
ALTER TABLE user_item_box ADD COLUMN real_trap TEXT NOT NULL DEFAULT '';

-- Boxes are counted, opened and wound up by their kind, and some players collect thousands.
CREATE INDEX user_item_box_kind ON user_item_box (user_id, item_box_id, id) WHERE NOT opened;
CREATE INDEX user_item_box_opened ON user_item_box (user_id) WHERE opened;
