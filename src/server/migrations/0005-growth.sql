-- Whoever is rare or better is a token, with a number that nobody else ever had.
ALTER TABLE installation ADD COLUMN last_token INTEGER NOT NULL DEFAULT 0;
UPDATE installation SET last_token = (SELECT ifnull(max(id), 0) FROM user_adventurer);
UPDATE user_adventurer
SET adventurer = json_set(adventurer, '$.is_nft', json('true'), '$.nft_collection_id', 2, '$.token_id', id)
WHERE json_extract(adventurer, '$.rarity') <> 'common' AND NOT json_extract(adventurer, '$.is_nft');
