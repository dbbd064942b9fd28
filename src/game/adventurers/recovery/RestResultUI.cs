/*
 * Shows everybody who has just rested in a list under a sign and a title, with one button to
 * confirm. Show builds the list anew on each call but puts the same sign and button back, so
 * listeners on OnclickOkButton stay valid and OnEnter can animate the sign.
 */
namespace OSTREL.InGame;

/// <summary>Everybody who feels better now.</summary>
public sealed class RestResultUI : Column
{
    /// <summary>Half of one tells that there are more.</summary>
    const float AtOnce = 6.5f;

    readonly Button ok = new(Localizer.GetString("COMMON_Common_OK"), size: ButtonSize.Large)
    {
        Width = 460, Self = Align.Center,
    };
    readonly Icon sign = new("mining_power", 210) { Self = Align.Center };

    public RestResultUI() => Gap = 28;

    public Listenable<Unit> OnclickOkButton => ok.ToListenable();

    public void Show(IReadOnlyList<PatientUI.Look> rested)
    {
        Children =
        [
            sign,
            new Label(Localizer.GetString("CARE_FRESH"), TextStyle.Title) { TextAlign = Align.Center },
            new ScrollView(new Column { Children = [.. rested.Select(RowOf)] })
            {
                Height = Math.Min(rested.Count, AtOnce) * PatientUI.RowHeight + 8, Inset = (8, 4),
            },
            ok,
        ];
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        SE.Play(SEType.LevelUpSuccess);
        sign.Pop();
        // Screen is read only when the wait is over; if there is none by then, no sparks fly.
        Play(new Timeline().Wait(0.15f).Call(() => Screen?.Scatter(sign, new(14) { Distance = 320, SparkSize = 36 })));
    }

    static PatientUI RowOf(PatientUI.Look look)
    {
        var row = new PatientUI();
        row.Show(look);
        return row;
    }
}
