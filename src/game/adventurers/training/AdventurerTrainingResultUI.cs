/*
 * Shows the outcome of a training as a banner above the window. The constructor settles words and
 * colours from finished numbers; `OnEnter` adds sound, the pop and, for a festive outcome, sparks.
 * The banner does not take itself away: `AdventurerTrainingUI` adds it when the gauge is full and
 * removes it after a pause.
 */
namespace OSTREL.InGame;

/// <summary>How the training went.</summary>
public sealed class AdventurerTrainingResultUI : Overlay
{
    /// <summary>
    /// Kept because `OnEnter` runs after the constructor and needs the same decision.
    /// </summary>
    readonly bool isFestive;

    /// <param name="gain">In points on the way to the next step.</param>
    /// <param name="cost">In UT.</param>
    public AdventurerTrainingResultUI(bool isGreatSuccess, int before, int after, int gain, string cost)
    {
        // A risen step is enough: from 4 to 5 is festive even without a great success, though the
        // headline then stays the ordinary one.
        isFestive = isGreatSuccess || after > before;
        // Behind the window's pennant, where it hides neither the risen values nor the buttons.
        (IsLayer, IsInert, Left, Right, Top, Height) = (true, true, 0, 0, -514, 330);
        // The second line names both steps if one was gained. Otherwise it names the step being
        // worked towards: 30 points gained while staying at 4 are told as 30 and 5.
        Children = [new Column
        {
            Self = Align.Center, Align = Align.Center, Padding = (90, 34, 90, 46), MinWidth = 760,
            Ground = Skin.Slab(isFestive ? Skin.Violet : Skin.Petrol, 44),
            Children =
            [
                new Icon("star", 130) { IsVisible = isFestive, Margin = (0, -100, 0, 0) },
                new Label(
                    Localizer.GetString(isGreatSuccess
                        ? "INGAME_AdventurerTrainingResultUI_GREAT_SUCCESS"
                        : "INGAME_AdventurerTrainingResultUI_SUCCESS"),
                    TextStyle.Big)
                {
                    IsOutlined = true, Colour = isFestive ? Skin.Brass : null,
                },
                new Label(
                    after > before
                        ? Localizer.GetStringFormat("ADVENTURER_TRAINING_RISEN", gain, before, after)
                        : Localizer.GetStringFormat("ADVENTURER_TRAINING_GAINED", gain, before + 1),
                    TextStyle.Strong)
                {
                    IsOutlined = true,
                },
                new Row
                {
                    Gap = 8,
                    Children =
                    [
                        new Icon("token_ut", 48), new Label($"−{cost}", TextStyle.Strong) { IsOutlined = true },
                    ],
                },
            ],
        }];
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        SE.Play(SEType.LevelUpSuccess);
        Pop();
        if (!isFestive)
            return;
        SE.Play(SEType.Reward, delay: 0.25f);
        // The screen is looked up when the wait is over, not now, and may be null by then.
        Play(new Timeline().Wait(0.1f).Call(() => Screen?.Scatter(this, new(20) { Distance = 520, SparkSize = 42 })));
    }
}
