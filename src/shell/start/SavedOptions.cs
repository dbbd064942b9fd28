namespace OSTREL.Common;

/// <summary>What the player has set for his ears and eyes.</summary>
public static class SavedOptions
{
    public const int LoudestVolume = 10;

    public static void Apply()
    {
        Bgm.VolumeSet(Preferences.GetInt(InGameContents.BGM_VOLUME_KEY, LoudestVolume));
        SE.VolumeSet(Preferences.GetInt(InGameContents.SE_VOLUME_KEY, LoudestVolume));
        if (GameContext.Current.Find<Screen>() is { } screen)
            screen.IsCalm = Preferences.GetInt(InGameContents.REDUCE_EFFECTS_KEY) == 1;
    }
}
