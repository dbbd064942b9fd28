-- With which token the client has written its last report. If it never heard the answer, it still uses that one.
ALTER TABLE session ADD COLUMN heard_token TEXT NOT NULL DEFAULT '';
