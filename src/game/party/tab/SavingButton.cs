namespace OSTREL.InGame;

/// <summary>
/// Fills up while the gold is kept for it. Who presses too early reads so on the button itself: a tip would lie on what
/// he can buy beside it.
/// </summary>
/// <param name="reason">Why it cannot be pressed yet.</param>
sealed class SavingButton(Enamel enamel, string reason) : Button(" ", enamel)
{
    const float SecondsToRead = 1.5f;

    Motion? telling;
    string words = " ";

    public string Words
    {
        set
        {
            words = value;
            if (telling is null)
                Text = value;
        }
    }

    protected override void OnRefused()
    {
        telling?.Stop();
        Text = reason;
        telling = Tween(SecondsToRead, Ease.Linear, part =>
        {
            if (part >= 1)
                (telling, Text) = (null, words);
        });
    }
}
