namespace OSTREL.Title;

/// <summary>Sparks that rise out of the gate. They belong to what was lost down there.</summary>
sealed class Motes : Overlay
{
    public Motes()
    {
        IsInert = true;
        Children = [.. Enumerable.Range(0, 9).Select(number => new Mote(number))];
    }

    /// <summary>
    /// Moves on in steps, and all that lives at the gate with it: half as many pictures as the game has steps will do
    /// for something so slow.
    /// </summary>
    public static float TimeOf(Screen screen) => (int)(screen.Time * 15) / 15f;

    sealed class Mote : Node
    {
        readonly int number;

        public Mote(int number)
        {
            this.number = number;
            var size = 10 + number % 3 * 5;
            (Left, Top, Width, Height, Opacity) = (380 + number * 263 % 680, 1780, size, size, 0);
            Ground = Skin.Plain(new(0xFFFFF3C0), size / 2f);
        }

        protected override void OnEnter()
        {
            if (Screen is not { IsCalm: false, HasMotion: true } screen)
                return;
            var way = 7 + number % 4;
            Tween(float.PositiveInfinity, Ease.Linear, _ =>
            {
                var time = TimeOf(screen);
                var part = (time / way + number * 0.37f) % 1;
                Shift = new(46 * MathF.Sin(time * 0.8f + number), -760 * part);
                Opacity = 0.9f * Ease.Arch(part);
            });
        }
    }
}
