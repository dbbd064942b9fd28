-- What a move has cost, in the token that paid it, and who has moved: later he may have gone on, or be called otherwise.
ALTER TABLE ledger_transfer ADD COLUMN fee TEXT NOT NULL DEFAULT '0';
ALTER TABLE ledger_transfer ADD COLUMN name TEXT NOT NULL DEFAULT '';
UPDATE ledger_transfer SET fee = '0.003' WHERE type <> 'CONSUME';
