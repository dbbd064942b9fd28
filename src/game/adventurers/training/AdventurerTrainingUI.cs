/*
 * Draws the training popup and plays the training itself. `Show` refills all parts from a `Look`
 * and may come at any time; `Play` runs one result under a cover that catches presses. The two
 * share the gauge, so `Show` leaves it alone while the cover is visible. Choices and presses are
 * only reported through the listenables, and their effect comes back with the next `Show`. The
 * last `Look` is kept for what is built later, such as the window of all values.
 */
namespace OSTREL.InGame;

/// <summary>Somebody who trains: what he is now, what he could be, and the price of getting there.</summary>
public sealed class AdventurerTrainingUI : Overlay
{
    /// <param name="Help">What a press on it explains; empty for what explains itself.</param>
    public readonly record struct Gain(string Icon, string Name, string Before, string After, string Help = "");
    public readonly record struct Choice(int Count, bool IsOpen);

    /// <summary>A step, and how far somebody has come on it.</summary>
    public readonly record struct Progress(int Step, float Part, string Text);

    /// <param name="Next">The step whose gains are shown; empty for a master.</param>
    /// <param name="Brings">What somebody who trains for the first time wants to know.</param>
    /// <param name="Values">All that grows, for those who ask, and the skills likewise.</param>
    /// <param name="Price">Empty when there is nothing left to learn.</param>
    /// <param name="Balance">What the player has to pay it with.</param>
    /// <param name="Campaign">Empty without one.</param>
    public sealed record Look(
        AdventurerData Born, string Name, string Next, IReadOnlyList<Gain> Brings, Progress Before, Progress After,
        IReadOnlyList<Gain> Values, IReadOnlyList<Gain> Skills, IReadOnlyList<Choice> Counts, int Count,
        string Price, string Balance, bool IsPayable, string Campaign);

    /// <param name="ProgressAt">For an experience.</param>
    public sealed record Result(int From, int To, Func<int, Progress> ProgressAt, bool IsGreatSuccess, string Cost);

    /// <summary>
    /// The gauge is full and completion is reported after 2.1 seconds; the praise stays on until
    /// 3.6.
    /// </summary>
    const float SecondsOfEffort = 2.1f, SecondsOfPraise = 1.5f;

    readonly ThumbnailUI thumbnail = new(220);
    readonly Label name = new("", TextStyle.Title) { Least = 40 };
    readonly Label step = new("", TextStyle.Strong) { IsMarkup = true };
    readonly Label experience = new("", TextStyle.Small.Bold)
    {
        IsMarkup = true, TextAlign = Align.End, Shrink = 1, Least = 28,
    };
    readonly Gauge gauge = new(Skin.Marigold, 52);
    readonly Label next = new("", TextStyle.Strong) { Colour = Skin.Good, Grow = 1, Shrink = 1, Least = 32 };
    readonly Button all = new(Localizer.GetString("CARE_ALL_VALUES"), Skin.Azure, "help", ButtonSize.Small)
    {
        Name = "All values",
    };
    readonly Column gains = new() { Padding = (28, 12), Ground = Skin.Well };
    readonly Row counts = new() { Gap = 20 };
    readonly Label campaign = new("", TextStyle.Small.Bold) { Colour = Skin.Good, TextAlign = Align.Center, Lines = 2 };
    readonly Label balance = new("", TextStyle.Small.Bold) { Colour = Skin.Text2 };
    readonly Button train = new(Localizer.GetString("INGAME_PopupTrainingConfirm_OK"), size: ButtonSize.Large)
    {
        Name = "Train now",
    };
    /// <summary>
    /// Its visibility is also the sign that a training is being played, which `Show` goes by.
    /// </summary>
    readonly Overlay cover = new() { Left = 0, Right = 0, Top = 0, Bottom = 0, IsVisible = false };
    readonly Emitter<int> countChanged = new();
    readonly Emitter<Unit> completed = new();
    /// <summary>
    /// Null until the first `Show`; the count buttons and the window of all values rely on it being
    /// set.
    /// </summary>
    Look? shown;

    public AdventurerTrainingUI()
    {
        // The window is built afresh at each press and so starts from the latest look.
        all.OnClick = () => _ = Screen!.Open(AllValues(), from: this);
        Children =
        [
            new Column
            {
                Gap = 28,
                Children =
                [
                    new Row
                    {
                        Gap = 32,
                        Children =
                        [
                            thumbnail,
                            new Column
                            {
                                Grow = 1, Shrink = 1, Gap = 10,
                                Children = [name, new Row { Children = [step, new Space(), experience] }, gauge],
                            },
                        ],
                    },
                    new Column { Gap = 16, Children = [new Row { Gap = 16, Children = [next, all] }, gains] },
                    counts, campaign,
                    new Column
                    {
                        Gap = 20,
                        Children =
                        [
                            new Row
                            {
                                Gap = 8, Justify = Justify.Center, Children = [new Icon("token_ut", 44), balance],
                            },
                            train,
                        ],
                    },
                ],
            },
            cover,
        ];
    }

    public Listenable<int> OnTrainingCountChanged => countChanged;
    public Listenable<Unit> TrainingListenable => train.ToListenable();
    /// <summary>
    /// Comes when the gauge is full, while the praise is still to be seen.
    /// </summary>
    public Listenable<Unit> OnExperienceGainAnimationCompleted => completed;

    /// <summary>While he trains the gauge is still on its way; all else tells what is true now.</summary>
    public void Show(Look look)
    {
        // Must come first, since `ButtonFor` reads the chosen count from it further down.
        shown = look;
        thumbnail.Init(look.Born);
        (name.Text, next.Text) = (look.Name, look.Next);
        // Player data is already new while the gauge still fills. Drawing the progress now would
        // make it jump to the end.
        if (!cover.IsVisible)
            ShowProgress(look.Before, look.After);
        gains.Children = [.. look.Brings.Select(RowOf)];
        counts.Children = [.. look.Counts.Select(ButtonFor)];
        (campaign.Text, campaign.IsVisible) = (look.Campaign, look.Campaign.Length > 0);
        // An empty price means that nothing is left to learn. It disables the button whatever the
        // balance, and decides which of the two reasons is given.
        var isMax = look.Price.Length == 0;
        balance.Text = Localizer.GetStringFormat("CARE_OWNED", look.Balance);
        train.ShowPrice("token_ut", isMax ? "-" : look.Price);
        train.IsEnabled = !isMax && look.IsPayable;
        train.Reason = Localizer.GetString(isMax ? "CARE_LEARNED_ALL" : "INGAME_PopupMessage_UTMISSINGERROR");
    }

    /// <summary>He sweats, the gauge fills, and then everybody sees how well it went.</summary>
    public void Play(Result result)
    {
        cover.IsVisible = true; // takes all presses until it is over
        // The promise shows where the training would lead; left in place, it would give away the
        // end before the gauge gets there.
        gauge.Promise = 0;
        var effort = new Timeline();
        effort.Then(SecondsOfEffort, Ease.OutSine, part =>
        {
            // Goes by experience and not by the gauge, so steps are crossed on the way. From 100
            // to 200, half way gives 150; the cast drops fractions, and at the end `To` is reached
            // exactly.
            var now = result.ProgressAt((int)(result.From + (result.To - result.From) * part));
            // The same step twice, so that no arrow to a later one appears.
            ShowStep(now.Step, now.Step);
            (gauge.Part, experience.Text) = (now.Part, now.Text);
            // At the last call the shift goes back to nothing; otherwise the picture would stay
            // wherever the shaking left it.
            thumbnail.Shift = part < 1 ? new(7 * MathF.Sin(part * 90), 5 * MathF.Cos(part * 70)) : default;
        });
        var praise = new AdventurerTrainingResultUI(
            result.IsGreatSuccess, result.ProgressAt(result.From).Step, result.ProgressAt(result.To).Step,
            result.To - result.From, result.Cost);
        // The cover has to go before completion is reported: the runner answers with a change of
        // state, and the `Show` that follows draws the progress only without the cover.
        effort.Call(() =>
        {
            cover.IsVisible = false;
            Add(praise);
            completed.Emit(default);
        }).Wait(SecondsOfPraise).Call(() => Remove(praise));
        Play(effort);
    }

    void ShowProgress(Progress before, Progress after)
    {
        experience.Text = before.Text + (after == before ? "" : $" <good>→ {after.Text}</>");
        // The gauge shows the step that is aimed at. Within one step, from 0.3 to 0.5, it is
        // filled to 0.3 and promises 0.5. If the step rises and ends at 0.2, it is empty and
        // promises 0.2, because nothing of the new step is earned yet.
        ShowStep(before.Step, after.Step);
        (gauge.Part, gauge.Promise) = after.Step > before.Step ? (0, after.Part) : (before.Part, after.Part);
    }

    void ShowStep(int before, int after) => step.Text =
        $"{Localizer.GetString("INGAME_Common_PROFICIENCY")} {before}" + (after > before ? $" <good>→ {after}</>" : "");

    Window AllValues()
    {
        var tabs = new TabBar(
            [Localizer.GetString("CARE_VALUES"), Localizer.GetString("ADVENTURER_SHEET_SKILLS")], isOnPaper: true);
        var values = new Column { Height = 640, Padding = (28, 8), Ground = Skin.Well };
        tabs.OnChoose = _ => Show();
        // Fills the first tab by hand, as `OnChoose` covers the later choices.
        Show();
        return new(Localizer.GetString("CARE_ALL_VALUES"))
        {
            Body = [new Column { Gap = 28, Children = [tabs, values] }],
        };

        // Reads the look at the moment of choosing. If a newer one arrives while the window is
        // open, its values appear with the next choice of a tab.
        void Show() => values.Children = [.. (tabs.Chosen == 0 ? shown!.Values : shown!.Skills).Select(RowOf)];
    }

    /// <summary>
    /// The arrow and the second value are hidden when nothing would change or `After` is empty, so
    /// a row can also state a single value.
    /// </summary>
    Row RowOf(Gain gain)
    {
        var row = new Row
        {
            Height = 78, Gap = 16,
            Children =
            [
                new Icon(gain.Icon, 56),
                new Label(gain.Name, TextStyle.Small) { Colour = Skin.Slate, Grow = 1, Shrink = 1 },
                new Label(gain.Before, TextStyle.Body.Black),
                new Label("→ " + gain.After, TextStyle.Body.Black)
                {
                    Colour = Skin.Good, IsVisible = gain.After.Length > 0 && gain.After != gain.Before,
                },
            ],
        };
        // Rows without help get neither the sign nor a press.
        if (gain.Help.Length == 0)
            return row;
        row.Add(AdventurerDetailUI.HelpSign());
        row.OnClick = () => Screen!.ShowTooltip(row, new Tooltip(gain.Name, gain.Help));
        return row;
    }

    Button ButtonFor(Choice choice)
    {
        var isChosen = choice.Count == shown!.Count;
        var button = new Button(
            Localizer.GetStringFormat("ADVENTURER_TRAINING_COUNT", choice.Count),
            isChosen ? Skin.Vermilion : Skin.Cream)
        {
            Grow = 1, IsEnabled = choice.IsOpen, Reason = Localizer.GetString("CARE_TOO_MUCH"),
        };
        // The button does not colour itself. The count goes out, and the row of buttons is rebuilt
        // when it comes back with the next look.
        button.OnClick = () => countChanged.Emit(choice.Count);
        return button;
    }
}
