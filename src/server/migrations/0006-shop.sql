-- How much of each product a player has bought in his life.
CREATE TABLE user_shop_product (
    id                INTEGER PRIMARY KEY,
    user_id           INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    shop_product_id   INTEGER NOT NULL,
    purchase_quantity INTEGER NOT NULL,
    UNIQUE (user_id, shop_product_id)
) STRICT;

-- What is gone from the shelf of a product with a limited stock. Each sale begins with a full one.
CREATE TABLE shop_product_sale (
    shop_product_id INTEGER NOT NULL,
    sell_start_at   TEXT NOT NULL,
    sold            INTEGER NOT NULL,
    PRIMARY KEY (shop_product_id, sell_start_at)
) STRICT, WITHOUT ROWID;

-- Permits: each allows a few purchases of what is not for everybody.
CREATE TABLE user_shop_allow_list_element (
    id                         INTEGER PRIMARY KEY,
    user_id                    INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    shop_allow_list_element_id INTEGER NOT NULL,
    purchasable_num            INTEGER NOT NULL CHECK (purchasable_num >= 0),
    max_purchasable_num        INTEGER NOT NULL,
    end_at                     TEXT NOT NULL,
    created_at                 TEXT NOT NULL
) STRICT;
CREATE INDEX user_shop_allow_list_element_user ON user_shop_allow_list_element (user_id);
