namespace OSTREL.Town;

/// <summary>A letter of introduction: who writes it, and what it takes.</summary>
/// <param name="Letters">That the guild has. Each introduction takes one.</param>
/// <param name="Price">In UT.</param>
/// <param name="CanPay">There is enough of it.</param>
/// <param name="List">What would come back, once it is known who writes.</param>
public sealed record IntroductionLook(
    IntroductionLook.Sponsor? First, IntroductionLook.Sponsor? Second, int Letters, double Price, bool CanPay,
    ItemBoxData? List = null)
{
    /// <param name="Left">How often he may still introduce somebody.</param>
    public sealed record Sponsor(AdventurerData Born, string Name, int Left, int Most);

    /// <summary>The label of what stands in the way; empty when nothing does.</summary>
    string Obstacle => this switch
    {
        { Letters: 0 } => "INTRODUCTION_NOLETTER",
        { CanPay: false } => "INTRODUCTION_NOUT",
        { First: null } or { Second: null } => "INTRODUCTION_CHOOSE",
        _ => "",
    };

    /// <summary>The button that sends it. A press on a grey one tells why.</summary>
    internal static void Show(Button send, IntroductionLook look)
    {
        send.ShowPrice("token_ut", Numbers.Short(look.Price));
        send.IsEnabled = look.Obstacle == "";
        send.Reason = look.Obstacle == "" ? "" : Localizer.GetString(look.Obstacle);
    }
}
