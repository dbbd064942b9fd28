-- What a party has said of a chest could be wrong. Now it says only what is true, so it has to look again.
UPDATE user_item_box SET checked_trap = '';
