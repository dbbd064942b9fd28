namespace OSTREL.InGame;

/// <summary>An adventurer has learned something: it stands at the foot of the slot, and hides no name.</summary>
sealed class AdventurerSkillUnlock : Row
{
    public const float Seconds = 1.4f;

    const float Rises = 16;

    readonly float delay;

    public AdventurerSkillUnlock(string icon, string name, float delay)
    {
        (Height, Gap, Padding, IsInert, Opacity, this.delay) = (88, 12, (16, 0, 32, 0), true, 0, delay);
        Ground = Skin.Ringed(Skin.Jade.Low, 44);
        Children = [new Icon(icon, 64), new Label(name, TextStyle.Body.Black) { Colour = Skin.White }];
    }

    protected override void OnEnter() => _ = Fly();

    async Task Fly()
    {
        await Tween(delay, Ease.Linear, _ => { });
        // It lies on the icons of his skills, which must not show through its words for long.
        await Tween(Seconds, Ease.Linear, part =>
            (Shift, Opacity) = (new(0, -Rises * Ease.Out(part)), Math.Min(1, (1 - part) * 8)));
        Parent?.Remove(this);
    }
}
