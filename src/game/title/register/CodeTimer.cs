using Engine;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>How long the player has to wait before he may ask for another code.</summary>
static class CodeTimer
{
    /// <param name="sentAt">By the server's clock; nothing if no code is on its way.</param>
    public static int SecondsLeft(DateTime? sentAt)
    {
        if (sentAt is not { } start)
            return 0;
        var passed = WholeSecond(GameTimer.Now) - WholeSecond(start);
        return Math.Max(0, InGameContents.CODE_LIMIT_TIMER - (int)passed.TotalSeconds);
    }

    static DateTime WholeSecond(DateTime time) => time.AddTicks(-(time.Ticks % TimeSpan.TicksPerSecond));
}

/// <summary>Sends the code, and counts down until it can send another.</summary>
sealed class SendCodeButton : Button
{
    readonly string text;
    readonly TextField code;
    int secondsLeft;

    /// <param name="code">Where the player types what he is sent.</param>
    public SendCodeButton(TextField code)
        : base(LocalLocalizer.Localize("TITLE_Register_SENDCODE"), Skin.Azure, "letter")
    {
        (text, this.code) = (Text, code);
        (Name, Width) = ("SendCode", 430);
    }

    public void Show(int seconds)
    {
        if (seconds > secondsLeft)
            Screen?.Focus(code);
        secondsLeft = seconds;
        Text = seconds > 0 ? $"{seconds}" : text;
    }
}
