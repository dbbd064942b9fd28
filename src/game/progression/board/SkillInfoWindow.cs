namespace OSTREL.InGame;

/// <summary>The chosen room: what it does, what it needs, and the plan for it.</summary>
public sealed class SkillInfoWindow : Column
{
    readonly Icon icon = new("", 128) { Self = Align.Center };
    readonly Label name = new("", TextStyle.Head) { Shrink = 1 };
    readonly Chip level = new("", height: 52);
    readonly Label text = new("", TextStyle.Small) { Colour = Skin.Text2, Lines = 2 };
    readonly Label first = new("", TextStyle.Body) { IsMarkup = true, Least = 36 };
    readonly Label second = new("", TextStyle.Body) { IsMarkup = true, Least = 36 };
    readonly Label needs = new("", TextStyle.Strong) { Shrink = 1, Lines = 2, Least = 36 };
    readonly Label amount = new("", TextStyle.Strong.Black);
    readonly Label cost = new("", TextStyle.Caption.Black) { Colour = Skin.Text2 };
    readonly Button minus = Step("minus"), plus = Step("plus");
    readonly Button begin = new(Localizer.GetString("SKILLBOARD_PLAN_MORE"), Skin.Cream) { Name = "plus" };
    readonly Emitter<Unit> onPlus = new();
    readonly Button revert = new(Localizer.GetString("SKILLBOARD_REVERT"), Skin.Cream) { Name = "Revert" };
    readonly Button learn = new(Localizer.GetString("SKILLBOARD_LEARN"))
    {
        Width = 320, Name = "Learn", Reason = Localizer.GetString("SKILLBOARD_NO_POINTS"),
    };
    readonly Overlay space = new() { Grow = 1 };
    readonly Row stepper, requirement, full;

    public SkillInfoWindow()
    {
        Gap = 28;
        var plan = new Column
        {
            Width = 230, Height = 120, Justify = Justify.Center, Align = Align.Center,
            Ground = Skin.Ringed(Skin.White, 28, 6),
            Children = [amount, new Row { Gap = 4, Children = [new Icon("skill_point", 40), cost] }],
        };
        stepper = new() { Gap = 16, Children = [minus, plan, plus] };
        plus.OnClick = begin.OnClick = () => onPlus.Emit(default);
        requirement = new() { Gap = 16, Grow = 1, Shrink = 1, Children = [new Icon("lock", 72), needs] };
        full = new()
        {
            Width = 502, Height = 120, Justify = Justify.Center, Ground = Skin.Plain(Skin.Hollow, 34),
            Children =
            [
                new Label(Localizer.GetString("COMMON_Common_MAX"), TextStyle.Price) { Colour = new(0xFF9A6A1E) },
            ],
        };
        var picture = new Overlay
        {
            Width = 176, Height = 176, Ground = Skin.Ringed(Skin.Raise, 30, 6), Children = [icon],
        };
        var facts = new Column
        {
            Grow = 1, Shrink = 1, Gap = 4, MinHeight = 254,
            Children = [new Row { Gap = 16, Children = [name, level] }, first, second, text],
        };
        Children =
        [
            new Row { Gap = 24, Align = Align.Start, Children = [picture, facts] },
            new Row { Gap = 16, Height = 132, Children = [begin, stepper, full, requirement, space, revert, learn] },
        ];
    }

    public Listenable<Unit> OnMinusEvent => minus.ToListenable();
    public Listenable<Unit> OnPlusEvent => onPlus;
    public Listenable<Unit> OnRevertEvent => revert.ToListenable();
    public Listenable<Unit> OnApllyEvent => learn.ToListenable();

    /// <summary>
    /// Without a plan the next level can be had at once. Where the points last for no more than one in the whole house,
    /// there is nothing to plan, and one button is enough.
    /// </summary>
    /// <param name="planCost">Of all cells together.</param>
    public void Show(SkillBoardUI.Info look, int planCost, bool hasPlan)
    {
        (icon.Image, name.Text, level.Text, text.Text) = (look.Icon, look.Name, look.Level, look.Text);
        (first.Text, second.Text, second.IsVisible) = (look.First, look.Second, look.Second.Length > 0);
        (needs.Text, requirement.IsVisible, space.IsVisible) = (
            look.Needs, look.Needs.Length > 0, look.Needs.Length == 0);
        var isOpen = look.Needs.Length == 0 && !look.IsTop;
        (begin.IsVisible, stepper.IsVisible, full.IsVisible) = (
            isOpen && !hasPlan && look.CanPlanMore, isOpen && hasPlan, look.IsTop);
        amount.Text = Localizer.GetStringFormat("SKILLBOARD_PLANNED", look.Planned);
        cost.Text = look.NextCost > 0
            ? Localizer.GetStringFormat("SKILLBOARD_NEXT_COST", look.NextCost)
            : Localizer.GetString("COMMON_Common_MAX");
        (minus.IsEnabled, plus.IsEnabled) = (look.CanLower, look.CanRaise);
        (revert.IsVisible, learn.IsVisible) = (hasPlan, hasPlan || isOpen);
        learn.IsEnabled = hasPlan || look.CanRaise;
        learn.ShowPrice("skill_point", $"{(hasPlan ? planCost : look.NextCost)}");
    }

    static Button Step(string icon) => new("", Skin.Azure, icon) { Name = icon, RepeatsWhileHeld = true };
}
