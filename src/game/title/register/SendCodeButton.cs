namespace OSTREL.Title;

/// <summary>Asks for a letter with a code, and says how long it takes until another one can be asked for.</summary>
sealed class SendCodeButton : Button
{
    readonly Letter.Kind letter;
    int secondsLeft;

    public SendCodeButton(Letter.Kind letter)
        : base(LocalLocalizer.Localize("TITLE_Register_SENDCODE"), Skin.Azure, "letter") =>
        (this.letter, Name, Width) = (letter, "SendCode", 470);

    /// <summary>Why no letter can be sent to what stands in the form; empty if one can.</summary>
    public string Obstacle
    {
        get;
        set
        {
            field = value;
            Update();
        }
    } = "";

    /// <summary>Whether a letter has just been sent.</summary>
    public bool Show(int seconds)
    {
        var (isSent, wasSent) = (seconds > secondsLeft, seconds + secondsLeft > 0);
        secondsLeft = seconds;
        if (wasSent)
            Text = LocalLocalizer.Localize("WALLET_RestoreWalletUI_RESEND")
                + (seconds > 0 ? $" ({seconds / 60}:{seconds % 60:00})" : "");
        Update();
        return isSent;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        Letters.Recall(letter, Screen!);
    }

    protected override void OnLeave()
    {
        base.OnLeave();
        Letters.Lay(letter);
    }

    void Update()
    {
        IsEnabled = secondsLeft == 0 && Obstacle == "";
        Reason = secondsLeft > 0 ? LocalLocalizer.Localize("TITLE_Register_MULTISENDCODEERROR") : Obstacle;
    }
}
