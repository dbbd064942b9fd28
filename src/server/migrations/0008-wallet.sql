-- The ledger: what lies at which address, whoever has the key to it. Amounts are text, and so are moments.

-- The wallet that a player has last registered. Another one takes its place; what lies in the old one stays there.
CREATE TABLE user_wallet (
    user_id INTEGER PRIMARY KEY REFERENCES user ON DELETE CASCADE,
    address TEXT NOT NULL UNIQUE -- in checksum case, like all addresses here
) STRICT;

-- A code that its owner has confirmed. The new wallet signs it, so its text is needed until then.
CREATE TABLE wallet_code (
    user_id    INTEGER PRIMARY KEY REFERENCES user ON DELETE CASCADE,
    code       TEXT NOT NULL,
    expires_at TEXT NOT NULL
) STRICT;

-- Keys that prove, signed, who moves something. Only their digests are kept, and each serves once.
CREATE TABLE wallet_proof (
    digest     TEXT PRIMARY KEY,
    user_id    INTEGER NOT NULL REFERENCES user ON DELETE CASCADE,
    expires_at TEXT NOT NULL
) STRICT;

CREATE TABLE ledger_balance (
    address TEXT NOT NULL,
    asset   TEXT NOT NULL,
    balance TEXT NOT NULL,
    PRIMARY KEY (address, asset)
) STRICT;

CREATE TABLE ledger_token (
    nft_collection_id INTEGER NOT NULL,
    token_id          INTEGER NOT NULL,
    address           TEXT NOT NULL,
    adventurer        TEXT, -- with all that he has learned, as JSON; nothing for a thing
    PRIMARY KEY (nft_collection_id, token_id)
) STRICT;
CREATE INDEX ledger_token_address ON ledger_token (address);

CREATE TABLE ledger_transfer (
    id         INTEGER PRIMARY KEY AUTOINCREMENT, -- also numbers the transactions and new tokens
    user_id    INTEGER REFERENCES user ON DELETE SET NULL,
    type       TEXT NOT NULL,               -- DEPOSIT, CONSUME or SEND
    sender     TEXT NOT NULL,
    receiver   TEXT NOT NULL,
    asset      TEXT NOT NULL,               -- a token, or the name of a collection
    balance    TEXT NOT NULL,
    token_id   INTEGER NOT NULL DEFAULT 0,
    payload    TEXT NOT NULL DEFAULT '',    -- what must come back signed
    tx_hash    TEXT NOT NULL DEFAULT '',
    created_at TEXT NOT NULL,
    done_at    TEXT                         -- nothing has moved before
) STRICT;
CREATE INDEX ledger_transfer_user ON ledger_transfer (user_id);
CREATE INDEX ledger_transfer_receiver ON ledger_transfer (receiver);
