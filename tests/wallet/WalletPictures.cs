using Loomwork;
using OSTREL.Localization;
using OSTREL.SpendingWallet;
using OSTREL.Town;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace Tests;

/// <summary>Every page and popup of the wallet with a guild that has used it for a while.</summary>
static class WalletPictures
{
    const string Phrase = "army van defense carry jealous true garbage claim echo media make crunch";
    const string Address = "0x9858EfFD232B4033E47d90003D41EC34EcaEda94";

    static readonly BCGOnChainTokensResponse.Neighbour[] Guilds =
    [
        .. new[] { "Moss Lantern", "The Late Owls", "Brass Kettle", "Six Spoons", "Quiet Hammer", "North Stair" }
            .Select(name => new BCGOnChainTokensResponse.Neighbour { Name = name, Address = Address }),
    ];

    [Picture("wallet-safe")]
    static Node Safe(float scale) => Page(scale, new(Tab.Spending, ShowsHistory: true, null));

    [Picture("wallet-safe-pending")]
    static Node Pending(float scale) => Page(scale, new(Tab.Spending, ShowsHistory: false, null), part: 0.35f);

    [Picture("wallet-own")]
    static Node Own(float scale) => Page(scale, new(Tab.Wallet, ShowsHistory: false, null));

    [Picture("wallet-history")]
    static Node History(float scale) => Page(scale, new(Tab.Wallet, ShowsHistory: false, AssetType.UT));

    [Picture("wallet-account")]
    static Node Account() => Popup("WALLET_PopupMessage_WALLETACCOUNT", new WalletAccountUI(), 1160);

    [Picture("wallet-passcode")]
    static Node Passcode() => Popup(
        "WALLET_PASSCODE_TITLE",
        new InputPassCodeUI().With(view => view.Show(new(
            "WALLET_INPUT_PASSWORD_TIP", "WALLET_INPUT_PASSWORD_BUTTON", "", CanForget: true))), 1160);

    [Picture("wallet-passcode-new")]
    static Node NewPasscode() => Popup(
        "WALLET_CreatePasscodeUI_TITLE",
        new InputPassCodeUI().With(view => view.Show(new(
            "WALLET_INPUT_PASSWORD_TIP", "WALLET_INPUT_PASSWORD_ENTER_BUTTON", "WALLET_PASSCODE_ADVICE",
            CanForget: false, new("soup-lamp-boot-frog-4821")))), 1160);

    [Picture("wallet-words")]
    static Node Words() => Popup(
        "WALLET_PopupMessage_NEWWALLET",
        new NewWalletUI().With(view => view.Show(Phrase.Split(' '), "soup-lamp-boot-frog-4821")));

    [Picture("wallet-words-check")]
    static Node Check() => Popup(
        "WALLET_PopupMessage_CONFIRMSEEDPHRASE",
        new NewWalletSeedPhraseUI().With(view => view.Set([.. Phrase.Split(' ').Order()])));

    [Picture("wallet-words-hidden")]
    static Node Hidden() => Popup(
        "WALLET_PopupMessage_SEEDPHRASE", new SeedPhraseUI().With(view => view.Set(Phrase.Split(' '))));

    [Picture("wallet-code")]
    static Node Code() => Popup("WALLET_PopupMessage_TWOFACTORAUTH", new TwoFactorAuthenticationUI("olga@example.com"));

    [Picture("wallet-created")]
    static Node Created() => Popup(
        "WALLET_PopupMessage_WALLETCREATED",
        new WalletAddressUI().With(view => view.Show(new(
            Address, Text("WALLET_CREATED_NOTE"), Text("COMMON_Common_OK"), ""))), 1160);

    [Picture("wallet-restore")]
    static Node Restore() => Popup("WALLET_PopupMessage_IMPORTWALLET", new RestoreWalletUI());

    [Picture("wallet-settings")]
    static Node Settings() => Popup("WALLET_PopupMessage_ACCOUNTSETTINGS", new AccountSettingUI(), 1160);

    [Picture("wallet-reset")]
    static Node Reset() => Popup("WALLET_PopupMessage_RESETPASSCODE", new ResetPasscodeUI(), 1160);

    [Picture("wallet-move")]
    static Node Move() => Popup(
        "WALLET_SpendingInfoUI_INTERNALTRANSFER",
        new TransferUI().With(view =>
        {
            view.Show(new(
                Way.Withdrawal, TransferAsset.Of(AssetType.UT), new(AssetType.UT, 1284.5m, 1271.78217821m, 1)));
            view.All().OfType<TextField>().Single().Write("1280");
        }));

    [Picture("wallet-assets")]
    static Node Assets()
    {
        _ = new ViewThread();
        var people = SampleGuild.Create(4).ToArray();
        foreach (var person in people)
            CharacterModelData.GetIcon(new(person.Adventurer!), default);
        Portraits.Finish();
        Frames.Current.Step(); // takes the heads in
        var view = new TransferAssetUI();
        view.Show(new(
            WalletAssets.AdventurersInSafe(Data() with { UserAdventurerDatas = people }),
            WalletAssets.ThingsInWallet(Data(), AssetType.Item, AssetType.ItemBox), null));
        foreach (var heading in view.All().Where(node => node.Name.StartsWith("WALLET_")).ToArray())
            heading.OnClick!();
        return Popup("WALLET_PopupMessage_SELECTASSET", view);
    }

    [Picture("wallet-move-confirm")]
    static Node Confirm() => Popup("WALLET_TransferUI_CONFIRMTRANSFER", new SummaryUI().With(view => view.Show(new(
        TransferAsset.Of(AssetType.UT), 150,
        [
            (Text("WALLET_Common_FROM"), Text("WALLET_SpendingWalletCanvas_SPENDING")),
            (Text("WALLET_Common_TO"), Text("WALLET_SpendingWalletCanvas_WALLET")),
            (Text("WALLET_Common_Fee"), "4.5 UT"),
        ],
        Text("WALLET_Common_MOVE"), Text("COMMON_Common_CANCEL")))));

    [Picture("wallet-send-confirm")]
    static Node SendConfirm() => Popup(
        "WALLET_ExternalTransferUI_CONFIRMTRANSFER", new SummaryUI().With(view => view.Show(new(
            TransferAsset.Of(AssetType.UT), 1284.5m,
            [
                (Text("WALLET_SEND_TO"), "Moss Lantern"), ("", Address),
                (Text("WALLET_Common_ESTIMATIONFEE"), "0 CC"),
            ],
            Text("WALLET_Common_SEND"), Text("COMMON_Common_CANCEL"))
        {
            Note = Text("WALLET_FEE_PAID"),
        })));

    [Picture("wallet-send")]
    static Node Send() => Popup(
        "WALLET_ExternalTransferUI_TITLE",
        new ExternalTransferUI().With(
            view => view.Show(new(TransferAsset.Of(AssetType.UT), new(AssetType.UT, 150, 150), Guilds))));

    [Picture("wallet-receive")]
    static Node Receive() => Popup("WALLET_WalletInfoUI_RECEIVE", new ReceiveUI(Address), 1160);

    static Node Page(float scale, SpendingWalletCanvasUIState canvas, float part = 0)
    {
        var view = new SpendingWalletCanvasUI();
        view.Place.Show(TownHallPictures.Paint(TownPlaces.LookOf("safe"), 1440, 544, scale));
        view.Place.Say(TownHost.GreetingOf("WALLET_HELLO"));
        view.Show(SpendingWalletCanvasUI.LookOf(canvas, Data(), Address));
        view.ShowReload(part);
        return view;
    }

    static Window Popup(string title, Node content, float width = 1328) =>
        new(Text(title), width) { Body = [content] };

    static UserDataState Data()
    {
        MasterContent.Load();
        return UserDataState.Nothing with
        {
            BCGPoints = new()
            {
                UserPoints =
                [
                    new() { AssetName = "ut", Balance = "1284.5" }, new() { AssetName = "bt", Balance = "12.04" },
                ],
            },
            BCGTokens = new()
            {
                Tokens =
                [
                    new() { AssetName = "asset_ut", Balance = "150" },
                    new() { AssetName = "asset_bt", Balance = "0.097" },
                ],
            },
            BCGTokenIds = new Dictionary<string, BCGOnChainNftIdsResponse>
            {
                ["item_601"] = new() { TokenIds = ["3", "4"] }, ["item_box_2"] = new() { TokenIds = ["9"] },
            },
            PendingHistories = new() { Histories = [Entry("CONSUME", "asset_ut", "-150", 21.07, state: "SENDING")] },
            ConfirmedHistories = new()
            {
                Histories =
                [
                    Entry("CONSUME", "asset_ut", "-200", 21.04),
                    Entry("SEND", "asset_ut", "-28.5", 19.37, "Moss Lantern"),
                    Entry("DEPOSIT", "item_601", "1", 19.12, token: "7"),
                    Entry("SEND", "asset_bt", "5", 8.55, "The Late Owls"),
                    Entry("CONSUME", "guild_adventurer", "-1", 8.5, token: "412"),
                    Entry("SEND", "asset_ut", "-50.12345678", 7.5),
                ],
            },
        };
    }

    static BCGGetSpendingHistoriesResponse.History Entry(
        string type, string asset, string balance, double hour, string partner = "", string token = "",
        string state = "SUCCESS") => new()
        {
            CreatedAtTime =
                $"{new DateTimeOffset(2026, 12, 18, 9, 0, 0, default).ToUnixTimeSeconds() + (long)(hour * 3600)}",
            Transaction = new()
            {
                Type = type, AssetName = asset, Balance = balance, State = state, Partner = partner, TokenId = token,
                Wallet = Address,
                Name = token == "412" ? "Bartamy" : "", Fee = balance.StartsWith('-') ? "4.5" : "",
                TxHash = "0x7a9958EfFD232B4033E47d90003D41EC34EcaEe41c",
            },
        };

    static string Text(string label) => LocalLocalizer.Localize(label);
}
