/*
 * Opens the page of reminder switches, keeps what the player chooses there, and turns the state of
 * the run into scheduled notifications. A flipped switch sends OnChangeMessage, whose handler
 * writes the whole array to Preferences and then sends SetLocalNotificationMessage. Schedule
 * answers that message: it clears what was planned, reads the stored switches again and adds each
 * reminder whose switch is on and whose time is worth a wait. Page and schedule meet only in the
 * stored array, where the number of a Type is its place.
 */
using System.Globalization;
using Newtonsoft.Json;
using static OSTREL.Common.LocalPushNotification;
using Type = OSTREL.InGame.OptionNoticeSettingsUI.Type;

namespace OSTREL.InGame;

/// <summary>
/// Tells a player who is busy elsewhere what is worth a look. Whenever something has changed, all reminders are set
/// anew, so there is never more than one of a kind.
/// </summary>
public sealed class OptionNoticeSettingsUIRunner(PopUpUI popups) : IInGameRunner
{
    /// <summary>MP that are full sooner need no reminder.</summary>
    const double ShortestMpWait = 4 * 60;

    public record struct UIState : IState;

    public readonly record struct OpenMessage : IMessage;
    public readonly record struct OnChangeMessage(bool[] IsOns) : IMessage;

    /// <summary>Something has changed of which a reminder tells.</summary>
    public readonly record struct SetLocalNotificationMessage : IMessage;

    public InGameOrder Order => InGameOrder.OptionNoticeSettings;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<UIState, OptionNoticeSettingsUI>(
            popups, () => new(Switches, !GameContext.Current.GetOrAdd<SessionReminders>().CanKeep),
            (_, _, _, view) => Dispatch.OnEvent(view.OnChange, (isOn, _) => new OnChangeMessage(isOn)), width: 1160)),
        Updater.CaseOf<OpenMessage>(OnOpen),
        Updater.CaseOf<OnChangeMessage>(OnChange),
        Updater.CaseOf<SetLocalNotificationMessage>((_, _) => Render.Just(Schedule)));

    /// <summary>All are on until the player says otherwise.</summary>
    static bool[] Switches
    {
        get
        {
            // The length has to match the enum, because places are all that tie a value to its
            // Type. An array of three kept for four types is dropped whole rather than read
            // against the wrong names.
            var count = Enum.GetValues<Type>().Length;
            try
            {
                if (Json.ReadWire<bool[]?>(Preferences.GetString(InGameContents.LOCAL_PUSH)) is { } kept
                    && kept.Length == count)
                    return kept;
            }
            catch (JsonException)
            {
                // Somebody has changed the file by hand.
            }
            // Reached when nothing usable is stored: null, broken JSON or another length. Nothing
            // is written back here, so the stored text stays until a switch is flipped.
            return [.. Enumerable.Repeat(true, count)];
        }
    }

    static Command OnOpen(World world, OpenMessage _)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_OptionMainUI_NOTICESETTINGS") },
            new UIState());
        return Command.None;
    }

    static Command OnChange(World world, OnChangeMessage message)
    {
        // Store first, then send: the message carries no switches, and Schedule reads them from
        // Preferences.
        Preferences.SetString(InGameContents.LOCAL_PUSH, Json.Write(message.IsOns));
        return Dispatch.Just<SetLocalNotificationMessage>();
    }

    static void Schedule(ReadOnlyWorld world)
    {
        // Clearing comes before every check, so a switch turned off takes its planned reminder
        // away.
        AllClear();
        var isOn = Switches;
        var dungeon = Run.Find(world).Unwrap(run => run.DungeonId, 1u);
        // Without a run, dungeon 1 lends its end. Once that end has passed the value is negative,
        // and neither the MP nor the health reminder can be set.
        var runEnds = (MasterData.Dungeon.GetData(dungeon).EndAt - GameTimer.Now).TotalSeconds;

        var mp = SecondsToFullMp(world);
        if (isOn[(int)Type.Mp] && mp >= ShortestMpWait && mp < runEnds)
            Remind("MP", mp, NortificationChannelId.MP_RESTORED_NOTIFICATION);

        // Chests are not measured against the end of the run. Less than a second would be cut to 0
        // in Remind, hence the lower bound.
        var chest = SecondsToLastChest();
        if (isOn[(int)Type.ItemBox] && chest >= 1)
            Remind("ITEMBOX", chest, NortificationChannelId.ITEMBOX_NOTIFICATION);

        // The longest status effect among the characters counts, so the reminder waits for the
        // last one to recover. It stays 0 if nobody has any.
        var health = 0.0;
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>(
            (_, status) => health = Math.Max(health, status.GetCurrentDuration()));
        if (isOn[(int)Type.Adventurer] && Recovery.IsNeeded(health) && health < runEnds)
            Remind("ADVENTURERSTATUS", health, NortificationChannelId.RECOVERY_STATUS_EFFECT_NOTIFICAION);
    }

    static double SecondsToFullMp(ReadOnlyWorld world)
    {
        var mp = world.Entities.First<MpState>().WithDefault(default);
        // With 30 MP missing, 5 per step and an interval of 10, this gives 30 / 5 * 10 = 60
        // seconds, too short for a reminder. The cast keeps fractions of a step. Without an
        // MpState the default has PerRegen 0, and the check avoids dividing by it.
        return mp.PerRegen > 0 ? (double)(mp.MaxMp - mp.Mp) / mp.PerRegen * mp.Interval : 0;
    }

    /// <summary>
    /// The time until the last chest can be opened, not the first. Chests without an opening time
    /// are left out; if none remain, DefaultIfEmpty supplies a zero TimeSpan. The result is
    /// negative when all can be opened already.
    /// </summary>
    static double SecondsToLastChest() => PlayerData.UserItemBoxes.GetAll()
        .Where(chest => !string.IsNullOrEmpty(chest.Openable_At))
        .Select(chest => DateTime.Parse(
            chest.Openable_At, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal) - GameTimer.Now)
        .DefaultIfEmpty().Max().TotalSeconds;

    /// <summary>
    /// One label yields both text keys, the title's with TITLE at its end. Fractions of a second
    /// are cut off: 299.9 becomes 299.
    /// </summary>
    static void Remind(string label, double seconds, NortificationChannelId channel) => AddSchedule(
        Localizer.GetString($"INGAME_LocalPushNotification_{label}TITLE"),
        Localizer.GetString($"INGAME_LocalPushNotification_{label}"), badgeCount: (int)channel, (int)seconds, channel);
}
