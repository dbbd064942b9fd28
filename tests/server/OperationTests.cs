using Loomwork;
using OSTREL.Server;
using Xunit.Abstractions;

namespace Tests;

/// <summary>
/// The game's client and the server's program, with a network between them, agree on every path, record and check.
/// </summary>
public sealed class OperationTests(ITestOutputHelper output) : IDisposable
{
    const string Email = "olga@example.com", Password = "open-sesame", NewPassword = "new-sesame";

    /// <summary>A player's server does not know them.</summary>
    static readonly string[] ForDevelopers =
    [
        nameof(ApiList.UpdateUserDungeonManagement), nameof(ApiList.UpdateUserUpdateAt), nameof(ApiList.SetServerTime),
        nameof(ApiList.AddUserItem), nameof(ApiList.AddUserItems), nameof(ApiList.AddUserItemBoxs),
        nameof(ApiList.AddUserItemBoxes), nameof(ApiList.AddUT), nameof(ApiList.AddBT), nameof(ApiList.AddTokens),
        nameof(ApiList.GrantAdventurer), nameof(ApiList.ConvertUser), nameof(ApiList.ImportUser),
        nameof(ApiList.ResetBeginnerMission), nameof(ApiList.GetParamFromServer), nameof(ApiList.UpdateUserDungeon),
        nameof(ApiList.DebugUpdateUser),
    ];

    /// <summary>The lane of this half of the month. Only in the second half it can be started over.</summary>
    static readonly int Lane = DateTime.UtcNow.Day > 15 ? 2 : 3;

    readonly ServerProcess server = new();
    GuestAuthResponse.UserData guest = new();
    string resetToken = "";

    [Fact]
    public void Every_operation_is_answered_with_its_record()
    {
        var player = new NetworkStage(server.Address);
        var refused = new List<string>();
        var closed = new SortedSet<string>();

        var account = LifeOfAnAccount();
        foreach (var (name, call) in account)
            Ask(name, call);

        Prepare(player);
        var wallet = WalletLife.Steps(() => server.ReadLetter().Code);
        foreach (var (name, call) in wallet)
            Ask(name, call);
        foreach (var (name, simplest) in Operations.All.Where(
            one => account.Concat(wallet).All(step => step.Name != one.Name)
                && (Lane == 2 || one.Name != nameof(ApiList.ResetPrestige))))
            Ask(name, WithSense.GetValueOrDefault(name, simplest));
        Assert.Empty(refused);
        Assert.Equal(ForDevelopers.Order(StringComparer.Ordinal), closed.Order(StringComparer.Ordinal));

        void Ask(string name, Func<Task<ApiResult>> call)
        {
            player.Web.RemoveAPILockRequest();
            player.Web.CancelRequestCancellation();
            var result = player.Ask(call);
            if (result.Response is ErrorResult error && error.Message == Reasons.NotOpenYet.English)
                output.WriteLine($"Not there yet: {name}");
            else if (result.Response is ErrorResult { ErrorCode: var code } && code == Reasons.NoSuchPath.Code)
                closed.Add(name);
            else if (!result.IsSuccessful)
                refused.Add($"{name}: {result.Response}");
        }
    }

    public void Dispose() => server.Dispose();

    /// <summary>From the first letter to a guest who takes the address over.</summary>
    (string Name, Func<Task<ApiResult>> Call)[] LifeOfAnAccount() =>
    [
        (nameof(ApiList.Preregister), () => ApiList.Preregister(Email, "en", default)),
        (nameof(ApiList.Register), () => ApiList.Register(
            Email, Password, server.ReadLetter().Code, "", "", "", default)),
        (nameof(ApiList.PostResetPassword), () => ApiList.PostResetPassword("", Email, "en", default)),
        (nameof(ApiList.ValidPasswordChange), async () =>
        {
            var result = await ApiList.ValidPasswordChange(server.ReadLetter().Code, "", default);
            resetToken = (result.Response as ValidPasswordChangeResponse)?.ResetToken ?? "";
            return result;
        }),
        (nameof(ApiList.EditResetPassword), () => ApiList.EditResetPassword(
            NewPassword, NewPassword, resetToken, default)),
        (nameof(ApiList.Login), () => ApiList.Login(Email, NewPassword, "", "", "", default)),
        (nameof(ApiList.SendDeletionCode), () => ApiList.SendDeletionCode("en", default)),
        (nameof(ApiList.DeleteAccount), () => ApiList.DeleteAccount(NewPassword, server.ReadLetter().Code, default)),
        (nameof(ApiList.GuestAuth), async () =>
        {
            var result = await ApiList.GuestAuth("", "", "", "", default);
            guest = (result.Response as GuestAuthResponse)?.Data ?? new();
            return result;
        }),
        (nameof(ApiList.Preregister), () => ApiList.Preregister(Email, "en", default)),
        (nameof(ApiList.AccountMigration), () => ApiList.AccountMigration(
            Email, Password, guest.UserId, guest.UserHash, server.ReadLetter().Code, "", "", "", default)),
    ];

    /// <summary>Two runs far enough down, and one of everything that can be used, named or paid with.</summary>
    void Prepare(NetworkStage player)
    {
        player.Enter();
        player.Enter(Lane);
        server.Write(
            """
            UPDATE user_dungeon SET gold = '1e12', ap = '1e12', skill_point = 100, current_floor = 3,
                deepest_reach_floor = 3, recovered_prestige_num = 0;
            UPDATE user_adventurer SET adventurer = json_remove(adventurer, '$.fixed_adventurer_name_id');
            INSERT INTO user_point SELECT id, 'ut', '1000' FROM user;
            INSERT INTO user_item (id, user_id, item_id, num) SELECT 1, id, 401, 5 FROM user;
            INSERT INTO user_item (id, user_id, item_id, num) SELECT 2, id, 601, 5 FROM user;
            INSERT INTO user_item (id, user_id, item_id, num) SELECT 9, id, 508, 5 FROM user;
            INSERT INTO user_adventurer (id, user_id, name, adventurer) SELECT 9, id, 'Ida', '{
                "rarity": "rare", "is_nft": true,
                "user_adventurer_max_passive_skill_num": { "max_passive_skill_num": 3 },
                "user_adventurer_passive_skills": [{ "id": 1, "adventurer_skill_id": 3, "passive_skill_index": 1 }]
            }' FROM user;
            INSERT INTO user_item (user_id, item_id, num) SELECT id, 201, 1 FROM user;
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT value, user.id, 'Stranger', '{"rarity":"rare"}' FROM user, json_each('[801, 802, 803]');
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1);
            INSERT INTO user_dungeon_legacy_item (id, user_dungeon_id, legacy_item_id) VALUES (1, 1, 1);
            INSERT INTO user_dungeon_mimic (user_dungeon_id, mimic_id) VALUES (1, 1);
            INSERT INTO user_item_box (id, user_id, item_box_id, openable_at)
                SELECT value ->> 0, user.id, value ->> 1, iif(value ->> 2, strftime('%FT%TZ', 'now', '1 hour'), '')
                FROM user, json_each(
                    '[[1, 1, 0], [2, 1, 0], [3, 4, 1], [4, 4, 1], [5, 4, 0], [6, 4, 0], [7, 3, 0], [8, 2, 0]]');
            INSERT INTO user_adventurer (id, user_id, name, adventurer) SELECT 10, id, 'Ada', '{
                "rarity": "rare", "race": "elf", "job": "mag", "sex": "female", "alignment": "good", "is_nft": true,
                "nft_collection_id": 2, "can_grant": "sale" }' FROM user;
            INSERT INTO user (id, uid, user_hash, created_at, updated_at) VALUES (99, 'neighbour', 'neighbour', '', '');
            INSERT INTO market_product (
                id, user_id, product_type, product_id, rarity, traits, mastery, power, introductions,
                price, first_quantity, quantity, opened_at, ends_at, pull, due_at, change)
            SELECT 50 + (id = 99), id, 'items', 601, 'None', 0, 0, 0, 0,
                '1', 1, 1, '2026-01-01', '2999-01-01', 0, '2999-01-01', -id FROM user;
            """);
        player.Web.GetUpdateDungeonRequestEvent.Listen(_ => player.Web.AddUpdateDungeonUpdateRequest(
            new() { Gold = "1e12", PlayerLevel = "1", CurrentEnemyNum = 1 }));
    }

    /// <summary>Those that get a yes only with other arguments than the simplest.</summary>
    static readonly Dictionary<string, Func<Task<ApiResult>>> WithSense = new()
    {
        [nameof(ApiList.UpdateUserName)] = () => ApiList.UpdateUserName("Olga", default),
        [nameof(ApiList.UserAdventurerUpdateName)] = () => ApiList.UserAdventurerUpdateName(1, "Olga", default),
        [nameof(ApiList.AdventurerIntroduce)] = () => ApiList.AdventurerIntroduce(801, 802, default),
        [nameof(ApiList.AdventurerFarewell)] = () => ApiList.AdventurerFarewell([803], default),
        [nameof(ApiList.PlayerFloorAdvance)] = () => ApiList.PlayerFloorAdvance(
            1, new() { CurrentFloor = 3, CurrentRoom = 2, CurrentEnemyNum = 1 }, default),
        [nameof(ApiList.LevelUpSkillBoard)] = () => ApiList.LevelUpSkillBoard(
            1, 1, [new() { SkillBoardId = 1, Level = 1 }], default),
        [nameof(ApiList.ItemBoxOpenByUT)] = () => ApiList.ItemBoxOpenByUT(1, 3, utCost: 9, default),
        [nameof(ApiList.ItemBoxOpenByUTMultiple)] = () => ApiList.ItemBoxOpenByUTMultiple(
            1, itemBoxId: 4, 1, totalUtCost: 9, default),
        [nameof(ApiList.ItemBoxStartOpen)] = () => ApiList.ItemBoxStartOpen(5, default),
        [nameof(ApiList.ItemBoxStartOpenMultiple)] = () => ApiList.ItemBoxStartOpenMultiple(itemBoxId: 4, 1, default),
        [nameof(ApiList.ItemBoxCheckTrap)] = () => ApiList.ItemBoxCheckTrap(1, 7, default),
        [nameof(ApiList.IncreaseUserAdventurerLevel)] = () => ApiList.IncreaseUserAdventurerLevel(9, 1, 0, default),
        [nameof(ApiList.UserAdventurerMiningPowerRecover)] = () => ApiList.UserAdventurerMiningPowerRecover(
            9, RecoveryContents.RecoveryType.Ut, 10.0, default),
        [nameof(ApiList.DestroyUserAdventurerPassiveSkill)] = () =>
            ApiList.DestroyUserAdventurerPassiveSkill(9, 1, default),
        [nameof(ApiList.AddUserAdventurerPassiveSkill)] = () => ApiList.AddUserAdventurerPassiveSkill(
            9, 0, 1, 9, default),
        [nameof(ApiList.DrawUserAdventurerPassiveSkill)] = () => ApiList.DrawUserAdventurerPassiveSkill(
            9, 1, 1, 9, default),
        [nameof(ApiList.MarketProductPurchase)] = () => ApiList.MarketProductPurchase(default, 51, 1, Command.None),
        [nameof(ApiList.CreateMarketProduct)] = () => ApiList.CreateMarketProduct(
            default, ProductType.user_item, 2, price: 1, quantity: 1, duration: 1),
        [nameof(ApiList.CreateMarketAdvProduct)] = () => ApiList.CreateMarketAdvProduct(default, 10, 1, 1, 1),
        [nameof(ApiList.CreateMarketItemProduct)] = () => ApiList.CreateMarketItemProduct(default, 2, 1, 1, 1),
        [nameof(ApiList.CreateMarketItemBoxProduct)] = () => ApiList.CreateMarketItemBoxProduct(default, 8, 1, 1, 1),
        [nameof(ApiList.SuspendMarketProduct)] = () => ApiList.SuspendMarketProduct(default, 50, Command.None),
        [nameof(ApiList.ResetPrestige)] = () => ApiList.ResetPrestige(2, default),
        [nameof(ApiList.RestorePrestigeNum)] = () => ApiList.RestorePrestigeNum(2, default),
    };

    sealed class NetworkStage : ClientStage
    {
        public NetworkStage(Uri server) => Game = NewGame(new WaitingLine(), new() { Host = $"{server}" });

        public WebRequest Web => Game.Get<WebRequest>();
    }

    /// <summary>Waits for each answer, so that the network takes no frames.</summary>
    sealed class WaitingLine : HttpMessageHandler
    {
        readonly HttpClient http = new(new SocketsHttpHandler
        {
            AutomaticDecompression = System.Net.DecompressionMethods.GZip, UseCookies = false,
        });

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(http.Send(request, cancel));

        protected override void Dispose(bool isDisposing) => http.Dispose();
    }
}
