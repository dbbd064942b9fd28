namespace OSTREL.Title;

/// <summary>A bar that fills low on the title, and after it the start button.</summary>
public sealed class LoadingUI : Overlay
{
    const int Steps = 10;

    static readonly TimeSpan StepTime = TimeSpan.FromSeconds(0.2);
    static readonly TimeSpan FullTime = TimeSpan.FromSeconds(1);

    /// <summary>Beside the bar.</summary>
    public static string Words => LocalLocalizer.Localize("TITLE_Title_LOADING");

    readonly Label text = new("", TextStyle.Strong) { IsOutlined = true, TextAlign = Align.Center };
    readonly Gauge bar = new(Skin.Marigold, 44);
    readonly Column barBG;
    readonly Button startButton = new(LocalLocalizer.Localize("TITLE_Title_START"), size: ButtonSize.Large)
    {
        Name = "Start", Style = TextStyle.Big, Height = 176, IsVisible = false,
    };

    public LoadingUI()
    {
        // The bar stands where the button will be.
        (Left, Right, Top, Height, IsLayer) = (330, 330, 2232, 176, true);
        barBG = new() { Gap = 16, Justify = Justify.Center, IsVisible = false, Children = [text, bar] };
        Children = [barBG, startButton];
        // Off at once, so that a second tap cannot begin a second sign-in.
        startButton.OnClick = () => startButton.IsEnabled = false;
    }

    public Listenable<Unit> OnStartButton => startButton.ToListenable();

    /// <summary>How far it is, 0 to 1: the lamps at the gate follow it.</summary>
    public Action<float>? OnProgress { get; set; }

    public void SetActive(bool isActive) => IsVisible = isActive;
    public void SetActiveLoadingBar(bool isActive) => barBG.IsVisible = isActive;
    public void SetText(string value) => text.Text = value;
    public void SetActiveStartButton(bool isActive) => startButton.IsVisible = isActive;
    public void SetStartButtonInteractable(bool isInteractable) => startButton.IsEnabled = isInteractable;

    public void SetBar(float part)
    {
        bar.Part = part;
        OnProgress?.Invoke(part);
    }

    /// <summary>Three seconds in which everything arrives.</summary>
    public async Task Fill()
    {
        SetActiveLoadingBar(true);
        for (var step = 0; step < Steps; step++)
        {
            SetText(Words + new string('.', step % 4));
            SetBar((float)step / Steps);
            await Frames.Current.Delay(StepTime);
        }
        SetBar(1);
        await Frames.Current.Delay(FullTime);
        SetActiveLoadingBar(false);
    }
}
