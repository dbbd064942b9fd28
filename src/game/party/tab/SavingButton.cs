namespace OSTREL.InGame;

/// <summary>
/// Costs gold that the player may still be saving. Who presses too early reads so on the button itself: a tip would lie
/// on what he can buy beside it.
/// </summary>
sealed class SavingButton(Enamel enamel) : Button(" ", enamel)
{
    const float SecondsToRead = 1.5f;

    Motion? telling;
    string words = " ";

    /// <summary>What it does. Other words end those that have refused a press.</summary>
    public string Words
    {
        set
        {
            if (words == value && telling is { IsOver: false })
                return;
            telling?.Stop();
            Text = words = value;
        }
    }

    protected override void OnRefused()
    {
        telling?.Stop();
        Text = Localizer.GetString("INGAME_PartyInfo_DEAR");
        telling = Tween(SecondsToRead, Ease.Linear, part =>
        {
            if (part >= 1)
                Text = words;
        });
    }
}
