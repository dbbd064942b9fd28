-- What does not go by itself when an account is deleted.
CREATE TRIGGER user_farewell BEFORE DELETE ON user
BEGIN
    DELETE FROM code WHERE address IN (OLD.email, CAST(OLD.id AS TEXT));

    -- What two players have traded stays with the other one, and tells nothing of who has left.
    DELETE FROM market_trade
    WHERE OLD.id IN (seller_id, buyer_id)
        AND ifnull(seller_id, OLD.id) = OLD.id AND ifnull(buyer_id, OLD.id) = OLD.id;
    UPDATE market_trade SET seller_name = '—', seller_user_hash = '' WHERE seller_id = OLD.id;
    UPDATE market_trade SET buyer_name = '—', buyer_user_hash = '' WHERE buyer_id = OLD.id;

    -- The ledger itself stays: what lies at an address belongs to whoever has its key.
    DELETE FROM ledger_transfer
    WHERE user_id = OLD.id AND (
        done_at IS NULL OR receiver NOT IN (SELECT address FROM user_wallet WHERE user_id <> OLD.id));
END;
