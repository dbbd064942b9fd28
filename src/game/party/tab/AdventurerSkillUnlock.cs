namespace OSTREL.InGame;

/// <summary>An adventurer has learned something: for a moment it takes the place of what stands at his foot.</summary>
sealed class AdventurerSkillUnlock : Row
{
    public const float Seconds = 1.4f;

    const float Rises = 16;

    /// <summary>As far as to the button at the end of the row.</summary>
    const float Room = 650;

    readonly Node foot;
    readonly float delay;

    public AdventurerSkillUnlock(string icon, string name, Node foot, float delay)
    {
        (Height, MaxWidth, Gap, Padding, IsInert, Opacity) = (88, Room, 12, (16, 0, 32, 0), true, 0);
        (this.foot, this.delay) = (foot, delay);
        Ground = Skin.Ringed(Skin.Jade.Low, 44);
        Children =
        [
            new Icon(icon, 64), new Label(name, TextStyle.Body.Black) { Colour = Skin.White, Shrink = 1, Least = 30 },
        ];
    }

    protected override void OnEnter() => _ = Fly();

    async Task Fly()
    {
        await Tween(delay, Ease.Linear, _ => { });
        await Tween(Seconds, Ease.Linear, part =>
        {
            (Shift, Opacity) = (new(0, -Rises * Ease.Out(part)), Math.Min(1, (1 - part) * 8));
            // Words would show through words, also while these fade.
            foot.Opacity = part < 1 ? 0 : 1;
        });
        Parent?.Remove(this);
    }
}
