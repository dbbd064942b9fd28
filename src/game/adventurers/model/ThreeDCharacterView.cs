/*
 * Makes a turntable figure of an adventurer and paints it again and again into one picture.
 * TryOpen makes the model and its first picture; after that the endless tween of OnEnter calls
 * OnFrame, which starts Paint when a new picture is due. isWorking keeps out frames and other
 * openings while a model is made, and isPainting keeps a frame from starting a second picture.
 * Leaving cancels an opening that is under way.
 */
namespace OSTREL.Common;

/// <summary>Shows one adventurer, breathing, who turns when the player drags.</summary>
public sealed class ThreeDCharacterView : Overlay
{
    const int PictureWidth = 586;
    const int PictureHeight = 640;
    /// <summary>
    /// At most 20 pictures a second; slow painting makes them fewer.
    /// </summary>
    const float PictureSeconds = 0.05f;

    readonly Picture figure = new();
    CancellationTokenSource opening = new();
    Turntable? characterModel;
    bool isWorking;
    bool isPainting;
    float turn;
    float lastPicture;
    Act act;
    float actStart;

    public ThreeDCharacterView()
    {
        IsVisible = false;
        Children = [figure, ViewContent];
    }

    /// <summary>Lies over the figure: the preview's own buttons and texts.</summary>
    public Overlay ViewContent { get; } = new();
    public Overlay GetViewContent() => ViewContent;

    /// <summary>Whether somebody is shown now. While one is being made, the next one is refused.</summary>
    public async Task<bool> TryOpenAdventurerView(AdventurerData adventurer) =>
        await TryOpen(new CharacterModelData.ModelData(adventurer));

    public async Task<bool> TryOpen(CharacterModelData.ModelData data)
    {
        if (isWorking)
            return false;
        // Set before the first await, so that a second call meanwhile is refused and leaves this
        // opening alone.
        isWorking = true;
        (turn, act, characterModel, figure.Texture, opening) = (0, Act.Idle, null, null, new());
        try
        {
            var model = await CharacterModelData.InstanceCharacter(data, opening.Token, isGenerateIcon: true);
            // Painted while still hidden, so that the view appears with its picture.
            if (model.TryGet(out characterModel))
                await Paint(0);
        }
        catch (OperationCanceledException)
        {
            characterModel = null;
        }
        finally
        {
            isWorking = false;
            IsVisible = characterModel is not null;
        }
        return IsVisible;
    }

    /// <summary>
    /// Hiding keeps the model, so it can be shown again without being made anew. During an opening,
    /// TryOpen has the last word.
    /// </summary>
    public void SetViewActive(bool isActive) => IsVisible = isActive;

    public void RotateCharacter(float offset)
    {
        if (!isWorking && IsVisible)
            turn -= offset;
    }

    /// <summary>Shows how they fight.</summary>
    public void PlayAttack()
    {
        if (characterModel is { } model)
            (act, actStart) = (model.Attack, Now);
    }

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ => OnFrame());

    protected override void OnLeave() => opening.Cancel();

    static float Now => (float)Frames.Current.RealTime.TotalSeconds;

    void OnFrame()
    {
        var now = Now;
        // Below another window it holds its breath, and leaves the processor to that window.
        if (isWorking || isPainting || !IsVisible || now < lastPicture + PictureSeconds || !IsIn(Screen!.Top))
            return;
        lastPicture = now;
        Frames.Current.Forget(() => Paint(now));
    }

    async Task Paint(float now)
    {
        if (characterModel is not { } model)
            return;
        isPainting = true;
        // An attack that is over goes back to idle before the clock is chosen, for an attack
        // counts from its own start: begun at 12.0 and painted at 12.3, it stands at 0.3.
        if (act != Act.Idle && now - actStart > Blows.AttackSeconds)
            act = Act.Idle;
        try
        {
            var clock = act == Act.Idle ? now : now - actStart;
            figure.Texture = (await model.PaintLater(PictureWidth, PictureHeight, turn, clock, act)).ToImage();
        }
        finally
        {
            isPainting = false;
        }
    }
}
