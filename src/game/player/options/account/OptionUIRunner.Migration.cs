using OSTREL.Cache;
using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>
/// A guest gives his guild an address and a password. He keeps all he has, and finds it on any device from then on.
/// </summary>
public sealed partial class OptionUIRunner
{
    public record struct OptionnAccountMigrationRewardUIState : IState;

    /// <param name="CodeSentAt">By the server's clock; nothing before the first code.</param>
    /// <param name="IsForWallet">Without an account there is none.</param>
    public record struct OptionnAccountMigrationUIState(DateTime? CodeSentAt, bool IsForWallet) : IState;

    public readonly record struct OpenCreateAccountRewardUIMessage : IMessage;
    public readonly record struct OpenAccountMigrationMessage(bool IsForWallet) : IMessage;
    public readonly record struct OnSendCodeButtonMessage(string Email) : IMessage;
    public readonly record struct RequestedPreregisterMessage(bool IsSuccess) : IMessage;

    public readonly record struct OnAccountMigrationMessage(
        string Email, string Password, string PasswordAgain, string AuthentificationCode) : IMessage;

    public readonly record struct RequestedAccountMigrationMessage(
        bool IsSuccess, string Email, string Password) : IMessage;

    /// <summary>The guest is signed in with his new account. The curtain is closed.</summary>
    public readonly record struct AccountMigratedMessage : IMessage;

    /// <summary>Also for the town, where guests learn that they cannot trade.</summary>
    /// <param name="leave">
    /// Nothing that the guest has begun may be reported any more. Says in which scene he will go on.
    /// </param>
    internal static Updater MigrationUpdater(PopUpUI popups, Func<World, TitleRunner.NextScene> leave) => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<OptionnAccountMigrationRewardUIState, OptionAccountMigrationRewardUI>(
                popups, () => new(), (_, _, _, view) =>
                {
                    var box = MasterData.ItemBoxData.GetData((uint)MasterData.GameIntSetting.GetDataByLabel(
                        "GUEST_ACCOUNT_MIGRATION_REWARD_ITEMBOX_ID"));
                    view.Show(new(Localizer.GetString(box.Name), box.IconName, box.Rarity, "×1"));
                    return Dispatch.OnEvent(view.OnRegisterButton, _ => new OpenAccountMigrationMessage());
                },
                width: 1160),
            PopupRunner.SpawnContent<OptionnAccountMigrationUIState, OptionAccountMigrationUI>(
                popups, () => new(), BindMigration))),
        Opens<OpenCreateAccountRewardUIMessage, OptionnAccountMigrationRewardUIState>(
            "INGAME_GUEST_ACCOUNT_REGISTER_POPUP_TITLE"),
        Updater.CaseOf<OpenAccountMigrationMessage>((world, message) => PopupRunner.Open(
            world, "TITLE_Common_REGISTER", new OptionnAccountMigrationUIState(null, message.IsForWallet))),
        Updater.CaseOf<OnSendCodeButtonMessage>(OnSendCode),
        Updater.CaseOf<RequestedPreregisterMessage>(OnCodeSent),
        Updater.CaseOf<OnAccountMigrationMessage>(OnMigrate),
        Updater.CaseOf<RequestedAccountMigrationMessage>((world, message) => message.IsSuccess
            ? SignInAnew(world, message, leave(world))
            : Command.None),
        Updater.CaseOf<AccountMigratedMessage>((world, _) => SignOut(world)));

    static Command BindMigration(
        OptionnAccountMigrationUIState state, ReadOnlyEntity entity, ReadOnlyWorld world,
        OptionAccountMigrationUI view) => Command.Batch(
        Render.Just(now => view.Suggest(
            now.Entities.First<UserState>().Unwrap(user => user.Name, "") is { Length: > 0 } name ? name : "master")),
        Dispatch.OnEvent(view.OnSendCodeButtonButton, _ => new OnSendCodeButtonMessage(view.GetEmailText)),
        Dispatch.OnEvent(view.OnAccountMigrationButton, _ => new OnAccountMigrationMessage(
            view.GetEmailText, view.GetPasswordText, view.GetPasswordAgainText, view.GetSendCodeText)),
        Render.WithEntity<OptionnAccountMigrationUIState>(entity.Id).OnChanged(
            (now, _) => CodeTimer.SecondsLeft(now.CodeSentAt), (seconds, _, _) => view.ShowTimer(seconds)));

    static Command OnSendCode(World world, OnSendCodeButtonMessage message) =>
        IsCodeOnItsWay(world, world.Entities.First<OptionnAccountMigrationUIState>().WithDefault(default).CodeSentAt)
            ? Command.None
            : Dispatch.FromTask(async (_, cancel) =>
            {
                using var mask = ApiMask.On();
                var result = await ApiList.Preregister(message.Email, GameStatus.GetAvailableLanguageCode(), cancel);
                return new RequestedPreregisterMessage(result.IsSuccessful);
            });

    static Command OnCodeSent(World world, RequestedPreregisterMessage message)
    {
        if (!message.IsSuccess)
            return Command.None;
        world.Entities.InspectFirst<OptionnAccountMigrationUIState>(
            (ref state) => state.CodeSentAt = GameTimer.Now);
        return TellOfCode(world);
    }

    static Command OnMigrate(World world, OnAccountMigrationMessage message)
    {
        if (Mistake(message) is { } mistake)
        {
            PopupRunner.OpenMessagePopup(
                world, LocalLocalizer.Localize("COMMON_Common_ERROR"), LocalLocalizer.Localize(mistake),
                LocalLocalizer.Localize("COMMON_Common_CLOSE"));
            return Command.None;
        }
        if (!GuestContents.IsGuestloggedIn())
            return Command.None;
        return Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            var guest = GuestContents.GetCryptoPrefs();
            var run = Run.IdOf(now); // the world is open until the first answer only
            var result = await ApiList.AccountMigration(
                message.Email, message.Password, guest.UserId, guest.UserHash, message.AuthentificationCode,
                JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(), GameStatus.GetSystemLanguage(), cancel);
            // The party has fought on meanwhile. What it has won since the last report belongs to the new account.
            if (result.IsSuccessful && run != 0)
                await ApiList.UpdateDungeon($"{OptionMainUI.LogOutType.AccountMigration}", run, new(), cancel);
            return new RequestedAccountMigrationMessage(result.IsSuccessful, message.Email, message.Password);
        });
    }

    /// <summary>The first thing that the player has to mend. The server judges the code.</summary>
    static string? Mistake(OnAccountMigrationMessage form) =>
        form.Email == "" ? "ERORR_Message_0113"
        : form.Password.Length < GameStatus.PASSWORD_LIMIT_MIN ? "TITLE_Register_PASSWORDLETHWORDSERROR"
        : form.PasswordAgain != form.Password ? "TITLE_Register_PASSWORDAGAINERROR"
        : null;

    /// <summary>The guest's key fits no longer. He goes on with what he has just chosen.</summary>
    static Command SignInAnew(
        World world, RequestedAccountMigrationMessage message, TitleRunner.NextScene scene)
    {
        Letters.PutAway();
        var form = world.Entities.First<OptionnAccountMigrationUIState>().WithDefault(default);
        CacheManager.Set(CacheKey.WayBack, new WayBack(message.Email, scene, form.IsForWallet));
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            await Task.WhenAll(
                GateCurtain.Close(), LoginRunner.Adopt(message.Email, message.Password, cancel));
            ScreenManager.KeepForStart();
            return new AccountMigratedMessage();
        });
    }

    static bool IsCodeOnItsWay(World world, DateTime? sentAt)
    {
        if (CodeTimer.SecondsLeft(sentAt) == 0)
            return false;
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_Common_ERROR"),
            LocalLocalizer.Localize("TITLE_Register_MULTISENDCODEERROR"), LocalLocalizer.Localize("COMMON_Common_OK"),
            isClose: true);
        return true;
    }

    static Command TellOfCode(World world) => PopupRunner.Tell(
        world, LocalLocalizer.Localize("TITLE_ChangePassword_SENDCODESUCCESS"),
        LocalLocalizer.Localize("COMMON_Common_CLOSE"));
}
