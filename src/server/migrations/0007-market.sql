-- Counts all changes of what is for sale, so that nobody reads a row twice.
ALTER TABLE installation ADD COLUMN market_change INTEGER NOT NULL DEFAULT 0;

-- What players offer for sale. The goods are in it and nowhere else until somebody has bought them.
CREATE TABLE market_product (
    id             INTEGER PRIMARY KEY AUTOINCREMENT, -- the other guilds count from 2^31
    user_id        INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    product_type   TEXT NOT NULL,
    product_id     INTEGER NOT NULL,           -- an item or a chest
    rarity         TEXT NOT NULL,              -- of an adventurer, as is what follows
    traits         INTEGER NOT NULL,
    mastery        INTEGER NOT NULL,
    power          REAL NOT NULL,
    introductions  INTEGER NOT NULL,
    price          TEXT NOT NULL,
    first_quantity INTEGER NOT NULL,
    quantity       INTEGER NOT NULL CHECK (quantity >= 0), -- still on offer
    opened_at      TEXT NOT NULL,
    ends_at        TEXT NOT NULL,
    pull           REAL NOT NULL,              -- how many visitors of other guilds it has a day
    visits         INTEGER NOT NULL DEFAULT 0, -- of them that have bought something
    due_at         TEXT,                       -- when the next one buys, or it ends; nothing when it is over
    change         INTEGER NOT NULL UNIQUE,    -- the number of the last one
    adventurer     TEXT                        -- with all that he has learned, as JSON
) STRICT;
CREATE INDEX market_product_user ON market_product (user_id) WHERE due_at IS NOT NULL;
CREATE INDEX market_product_due ON market_product (due_at) WHERE due_at IS NOT NULL;

-- Names stay as they were on that day. Where buyer and seller are the same, nobody has bought it.
CREATE TABLE market_trade (
    id                INTEGER PRIMARY KEY,
    market_product_id INTEGER NOT NULL,
    seller_id         INTEGER REFERENCES user ON DELETE SET NULL, -- nothing for another guild
    seller_user_hash  TEXT NOT NULL,
    seller_name       TEXT NOT NULL,
    buyer_id          INTEGER REFERENCES user ON DELETE SET NULL,
    buyer_user_hash   TEXT NOT NULL,
    buyer_name        TEXT NOT NULL,
    product_type      TEXT NOT NULL,
    product_id        INTEGER NOT NULL,
    purchase_quantity INTEGER NOT NULL,
    price             TEXT NOT NULL,           -- of one
    created_at        TEXT NOT NULL,
    name              TEXT NOT NULL,
    adventurer        TEXT
) STRICT;
CREATE INDEX market_trade_seller ON market_trade (seller_id, created_at);
CREATE INDEX market_trade_buyer ON market_trade (buyer_id, created_at);
CREATE INDEX market_trade_others ON market_trade (created_at) WHERE seller_id IS NULL;

CREATE TABLE user_favorite_market_product (
    id                INTEGER PRIMARY KEY,
    user_id           INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    market_product_id INTEGER NOT NULL,
    UNIQUE (user_id, market_product_id)
) STRICT;
CREATE INDEX user_favorite_market_product_product ON user_favorite_market_product (market_product_id);
