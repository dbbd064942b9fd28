using static OSTREL.Common.RecoveryContents;

namespace OSTREL.InGame;

/// <summary>One way to pay: what the player has of it on the left, what it costs and brings on the right.</summary>
public sealed class RecoveryCellUI : Row
{
    /// <param name="Cost">An amount of UT, the player's row of an item, or an order for what he lacks.</param>
    /// <param name="Reason">Why this way is closed; empty when it is open.</param>
    public sealed record Look(
        RecoveryType Type, object Cost, string Icon, string Name, string Count, string Price, string ButtonText,
        string Reason)
    {
        /// <summary>What he pays with, where that is not the thing itself.</summary>
        public string Currency { get; init; } = Icon;
    }

    readonly Icon icon = new("", 100);
    readonly Label name = new("", TextStyle.Body.Black) { Least = 34 };
    readonly Label count = new("", TextStyle.Small) { Colour = Skin.Text2 };
    readonly Button pay;
    Look? shown;

    /// <param name="way">The English word by which a finger finds it.</param>
    public RecoveryCellUI(string way)
    {
        pay = new("", size: ButtonSize.Large) { Width = 430, Sound = "UseGold", Name = way };
        (Height, Gap, Padding, Ground) = (196, 24, (28, 16, 24, 20), Skin.Well);
        Children = [icon, new Column { Grow = 1, Shrink = 1, Gap = 4, Children = [name, count] }, pay];
    }

    public Listenable<Unit> OnPay => pay.ToListenable();

    public void Show(Look look)
    {
        if (look == shown)
            return;
        shown = look;
        (icon.Image, name.Text, pay.Text) = (look.Icon, look.Name, look.ButtonText);
        count.Text = Localizer.GetStringFormat("CARE_OWNED", look.Count);
        pay.ShowPrice(look.Currency, look.Price);
        (pay.IsEnabled, pay.Reason) = (look.Reason.Length == 0, look.Reason);
    }
}
