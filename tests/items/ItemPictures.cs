using Dapper;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The bag and its windows over a real run.</summary>
static class ItemPictures
{
    /// <summary>One of everything, and some more.</summary>
    public static TownStage Open()
    {
        var stage = new TownStage("ap = '18240'", write: db => db.Execute(
            """
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '128.5');
            INSERT INTO user_item (user_id, item_id, num) SELECT 1, value, 1 + value % 7 FROM
                json_each('[1, 2, 3, 4, 101, 201, 301, 302, 303, 401,
                            501, 502, 503, 504, 505, 506, 507, 508, 601, 607]');
            INSERT INTO user_item_box (user_id, item_box_id, openable_at, checked_trap)
                SELECT 1, value ->> 0, value ->> 1, value ->> 2 FROM json_each('[
                    [1, "", ""], [1, "", ""], [1, "", ""], [2, "", ""],
                    [2, "", ""], [3, "", ""], [4, "", ""], [5, "", ""], [6, "", ""], [4, "2026-12-24T11:20:10Z", ""],
                    [4, "2026-12-24T09:00:00Z", ""], [4, "2026-12-24T09:00:00Z", ""],
                    [3, "", "trap_poisonneedle"], [3, "", ""], [301, "", ""]]');
            UPDATE user_present_box SET rewards = (SELECT json_group_array(json_object(
                'reward_id', value, 'reward_num', '2', 'reward_icon', 'Item_' || value, 'reward_type', 'item'))
                FROM json_each('[301, 302, 401, 501]')) WHERE id = 1;
            """));
        stage.Run.Screen.Content = stage.Run.Get<InGameLayout>();
        stage.Run.Play(0.5f);
        return stage;
    }

    [Picture("items-bag")]
    static Screen Bag() => Show(() => new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false));

    [Picture("items-boxes")]
    static Screen Boxes() => Show(() => new InGameInventoryItemRunner.OpenItemBoxUIMessage());

    [Picture("items-shard")]
    static Screen Shard() => Show(() => new InGameInventoryItemRunner.OnClickSlotItemMessage(
        new UserItemData { Id = 1, ItemId = 504, Count = "3" }));

    /// <summary>With more people who can learn from it than there is room for.</summary>
    [Picture("items-pupil")]
    static Screen Pupil()
    {
        var stage = new CareStage(people: 9);
        stage.Run.Send(new InGameInventoryItemRunner.OnClickSlotItemMessage(new() { ItemId = 505, Count = "3" }));
        stage.Run.Play(0.5f);
        return stage.Picture();
    }

    [Picture("items-shard-kinds")]
    static Screen ShardKinds() => new CareStage(people: 9).OpenSheet().Tap("All shards").Picture();

    [Picture("items-wooden")]
    static Screen Wooden() => Show(() => Box(1, ItemBoxMode.Normal, 3));

    [Picture("items-key")]
    static Screen Key() => Show(() => Box(2, ItemBoxMode.KeyOnly, 2));

    [Picture("items-timed")]
    static Screen Timed() => Show(() => Box(4, ItemBoxMode.WaitStart, 1));

    [Picture("items-bound")]
    static Screen Bound() => Show(() => Box(6, ItemBoxMode.Normal, 1));

    [Picture("items-trap")]
    static Screen Trap() => Show(
        () => Box(3, ItemBoxMode.TrapKey, 1), "Open 1", Localizer.GetString("BOXTRAP_004_CONTENT"));

    [Picture("items-trap-sign")]
    static Screen TrapSign() => Show(() => new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(new(
        ItemBoxMode.TrapKeyHaveChecked, MasterData.ItemBoxData.GetData(3), CheckedTrapType: TrapData.TrapType.Fist)));

    [Picture("items-question")]
    static Screen Question() => Show(() =>
    {
        HarmlessQuestions.AreAsked = true;
        return Box(2, ItemBoxMode.KeyOnly, 2);
    }, "Open 1");

    [Picture("items-prizes")]
    static Screen Prizes() => Show(() => Box(5, ItemBoxMode.Normal, 1), "All prizes");

    [Picture("items-opened")]
    static Screen Opened() => Show(() => Box(1, ItemBoxMode.Normal, 3), "Open 1");

    [Picture("items-menu")]
    static Screen Menu() => Press("Menu");

    [Picture("items-presents")]
    static Screen Presents() => Press("Menu", "Presents");

    [Picture("items-present")]
    static Screen Present() => Press(
        "Menu", "Presents", Localizer.GetLocale() == Locale.English ? "Found behind the door" : "扉の裏にありました");

    static Screen Press(params string[] names) => Press(Open(), names);

    static Screen Press(TownStage stage, string[] names)
    {
        foreach (var name in names)
        {
            stage.Run.Screen.Tap(name);
            stage.Run.Play(0.5f);
        }
        return stage.Run.Screen;
    }

    static InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage Box(uint kind, ItemBoxMode mode, int count) =>
        new(new(mode, MasterData.ItemBoxData.GetData(kind), 1, Value: count));

    static Screen Show<M>(Func<M> message, params string[] names) where M : struct, Loomwork.IMessage
    {
        var stage = Open();
        stage.Run.Send(message());
        stage.Run.Play(0.5f);
        return Press(stage, names);
    }
}
