using static OSTREL.Localization.ConvertDateTime;

namespace OSTREL.Database;

/// <summary>What only the client makes of rows: texts in the player's language, pictures and sounds.</summary>
public static class RowExtensions
{
    extension(AdventurerType)
    {
        public static SEType GetAttackSoundType(AdventurerType.Job job) => AdventurerType.GetJobAttackType(job) switch
        {
            AdventurerType.AttackType.Melee => SEType.MeleeAttack,
            AdventurerType.AttackType.Mystic or AdventurerType.AttackType.Stealth => SEType.ThrowingAttack,
            _ => SEType.None,
        };
    }

    extension(TrapData)
    {
        public static string TypeToLocalizerString(TrapData.TrapType type) =>
            TrapData.TypeToLabel(type) is { Length: > 0 } label ? Localizer.GetString(label) : "";
    }

    extension(UserPresentBoxesData.ContentData.TimeData time)
    {
        public DisplayMode GetDisplayMode => SearchDisplayMode(time.Mode);
    }

    extension(NotificationData notice)
    {
        public bool IsUpdate => LocalizeJsonWithDataTime.TryConvert(notice.Title, out var title) && title.IsUpdate;

        /// <summary>When the notice was changed, or nothing for one that only tells something.</summary>
        public string GetUpdateTitle() => notice.IsUpdate
            ? Localizer.GetStringFormat("INGAME_INFOMATION_UPDATE_TITLE_TEXT",
                LocalTimeStringFormat(notice.UpdatedAt.ToLocalTime(), DisplayMode.All))
            : "";
    }

    /// <summary>How much of a date a text of the server shows.</summary>
    public static DisplayMode SearchDisplayMode(string mode) => mode switch
    {
        "localtime" => DisplayMode.All,
        "localdatetime" => DisplayMode.Time,
        "localdate" => DisplayMode.Data,
        _ => DisplayMode.None,
    };

    public static string GetImageName(this ShopPickupImagesData picture) =>
        Localizer.GetAssetKey(picture.imgName + "_");

    public static string GetImageName(this MintContentsPickupImageData picture) =>
        Localizer.GetAssetKey(picture.imgName + "_");
}
