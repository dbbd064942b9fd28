namespace OSTREL.InGame;

/// <summary>
/// The place of a run for words, between the purse and the enemy: nobody stands there, and presses go through to
/// the fight, except on the aim. One speaks at a time, and whoever has begun may finish. In between rest the player's
/// task and what helps him for a while.
/// </summary>
public sealed class SpeechStrip : Overlay
{
    public const float LineHeight = 60;

    /// <summary>So long one task can be read before the next takes its turn.</summary>
    const float TaskSeconds = 8;

    /// <summary>So long advice can be read before a mere remark takes its place.</summary>
    const float AdviceSeconds = 8;

    /// <summary>So long an aim that asks for nothing yet can be read before another takes its place.</summary>
    const float AimSeconds = 4;

    /// <summary>So long a proposal can be read. Then it has been said.</summary>
    const float ProposalSeconds = 10;

    /// <summary>So soon after a change the strip takes no press: the finger was meant for something else.</summary>
    const float FingerSeconds = 0.7f;

    /// <summary>
    /// Whoever has read an aim may be on his way to it for so long after it has gone, whatever stands there now.
    /// </summary>
    const float WaySeconds = 1.5f;

    /// <summary>After so long nobody mistakes a call for the aim that stood there.</summary>
    const float CallSeconds = 5;

    /// <summary>Whoever has heard a plain word for so long would wonder why it is said again.</summary>
    const float SecondsToKnow = 2;

    /// <summary>A story stays so much longer while nobody else wants to speak: the eyes may be on the panel.</summary>
    const float StorySeconds = 4;

    /// <summary>So long news from elsewhere in the guild may wait for their turn, also behind a window.</summary>
    const float NewsSeconds = 30;

    readonly Row resting = new() { Gap = 12, Justify = Justify.Center }, warning = new() { Justify = Justify.Center };
    readonly SpeechLine aim = new("menu_reward") { Name = "Aim", IsVisible = false, IsInert = false, SinksIn = true };
    readonly Node wayToAim = new() { IsInert = true };
    readonly Emitter<Advice> onAim = new();
    readonly List<(Node Task, Node Place)> tasks = [];
    readonly Row proposal = new() { Shrink = 1 };
    readonly List<(Saying Saying, double Until)> waiting = [];
    Saying? speaking;
    Motion? reading;
    Advice due;
    Advice? read, pressed;
    (Advice Due, double Since) latest;
    (string Words, Advice Due)? next;
    (Node? Who, string? Words, AdviceKind Kind, int Slot, string Name) standing;
    double aimSeen, lastLook, standsSince, speakingUntil, aimSince, hushedUntil;
    float proposedFor, leftToRead;

    public SpeechStrip()
    {
        (Left, Right, Height, Children) = (28, 28, LineHeight, [wayToAim, resting, warning]);
        aim.Add(new Icon("arrow_next", 40));
        aim.OnPress = press => pressed = press == Press.Down ? Meant : null;
        aim.OnClick = () => onAim.Emit(pressed ?? due);
        (wayToAim.OnPress, wayToAim.OnClick, wayToAim.Height) = (aim.OnPress, aim.OnClick, LineHeight);
        resting.Children = [proposal, aim];
    }

    /// <summary>
    /// An aim that only needs time leads nowhere, so whoever presses soon after it means what stands there now.
    /// </summary>
    Advice Meant => read is { Kind: not AdviceKind.None } known ? known : due;

    /// <summary>The player has pressed the aim, and means what he had read when his finger came down.</summary>
    public Listenable<Advice> OnAim => onAim;

    /// <summary>What the player may work towards. It is there while no other words are.</summary>
    /// <param name="due">Nobody should miss it, so no proposal takes its place.</param>
    public void ShowAim(string words, Advice due)
    {
        next = (words, due);
        var hasTime = words.Length > 0 && aim.Words.Length > 0
            && due.Kind == AdviceKind.None && this.due.Kind == AdviceKind.None;
        if (!hasTime)
            TakeAim();
    }

    void TakeAim()
    {
        if (next is not var (words, wanted))
            return;
        aim.Show(words);
        (due, next, aimSince) = (wanted, null, Now);
    }

    /// <summary>Something stands there that the player should do or know.</summary>
    public bool HasTask => tasks.Exists(static other => other.Task.IsVisible);

    /// <summary>The player has his hands full, and proposals wait.</summary>
    public bool HasBoss { get; set; }

    /// <summary>The boss is a great one, and may still win.</summary>
    public bool HasGreatBoss { get; set; }

    /// <summary>The aim can be read, as soon as nobody speaks.</summary>
    public bool HasAim => aim.Words.Length > 0 && !HasTask && !proposal.IsVisible && !LeadsAway(due);

    /// <summary>Whoever follows this now is missing in the fight against a great boss, and no stronger there.</summary>
    public bool LeadsAway(Advice advice) => HasGreatBoss && !advice.HelpsAtOnce;

    /// <summary>Words of the moment stand where a task could be read.</summary>
    public bool IsSpeaking => speaking is not null;

    /// <summary>Somebody calls for the player's hand, and no finger shall point elsewhere.</summary>
    public bool IsCalling => speaking is { IsLasting: true };

    /// <summary>Nobody says more than a remark or waits to, and no task would give way.</summary>
    public bool IsQuiet => speaking is null or { Turn: Saying.Rank.Remark } && waiting.Count == 0 && !HasTask
        && !warning.Children.Any(static line => line.IsVisible);

    double Now => Screen?.Time ?? 0;

    bool IsHushed => Now < hushedUntil;

    /// <summary>
    /// The enemy calls out something that must be read: for so long only urgent words stand beside it.
    /// </summary>
    public void Hush(float seconds) => hushedUntil = Now + seconds;

    bool IsSilent(Saying saying) => IsHushed && saying.Turn > Saying.Rank.Urgent;

    protected override void OnEnter()
    {
        Tween(float.PositiveInfinity, Ease.Linear, _ => Settle());
        Screen!.Speaker = Speak;
    }

    /// <summary>The next run's strip may speak for the screen already.</summary>
    protected override void OnLeave()
    {
        if (Screen!.Speaker == Speak)
            Screen.Speaker = null;
    }

    void Speak(string icon, string name, string words) => Say(new(icon, words, name) { Patience = NewsSeconds });

    /// <summary>
    /// A task, which stays until it hides itself and gives way to whoever speaks. Several take turns: side by side none
    /// of them could be read to its end.
    /// </summary>
    public void Rest(Node task)
    {
        var place = new Row { Shrink = 1, Children = [task] };
        tasks.Add((task, place));
        resting.Insert(tasks.Count, place);
    }

    /// <summary>
    /// Something small that the player might try. It has its moment while nothing else is to be said, and is hidden
    /// after that; whoever shows it again has something new.
    /// </summary>
    public void Propose(Node line) => proposal.Children = [line];

    /// <summary>What helps the player for a while. It has room beside a task.</summary>
    public void RestBeside(Node buffs) => resting.Add(buffs);

    /// <summary>Something bad, to which all tasks give way. It stays until it hides itself.</summary>
    public void Warn(Node node) => warning.Add(node);

    public void Say(Saying saying)
    {
        var isBusy = speaking is { Turn: not Saying.Rank.Remark } || waiting.Count > 0
            || (due.Kind != AdviceKind.None && Now - standsSince < AdviceSeconds);
        if (saying.Turn == Saying.Rank.Remark && isBusy)
            return;
        var place = waiting.FindIndex(
            other => other.Saying.Turn > saying.Turn || IsAwaitedBefore(saying, other.Saying));
        waiting.Insert(place < 0 ? waiting.Count : place, (saying, Now + saying.Patience));
        if (speaking is null)
            _ = SpeakInTurn();
        else if (speaking.Turn == Saying.Rank.Remark && saying.Turn < Saying.Rank.News)
            reading?.Stop();
        else if (IsAhead(saying.Turn, speaking.Turn) || IsAwaitedBefore(saying, speaking)
            || (IsSilent(speaking) && !IsSilent(saying)))
            LetPass(speaking, next: saying);
    }

    /// <summary>
    /// Whether somebody with this turn does not wait until the other has finished. A great boss strikes at once, and
    /// what helps against him is of no use after the fight.
    /// </summary>
    bool IsAhead(Saying.Rank turn, Saying.Rank other) => turn < other
        && (turn is Saying.Rank.Answer or Saying.Rank.Find || other == Saying.Rank.Find || HasGreatBoss);

    /// <summary>
    /// Nobody listens to a greeting while he wonders whether his last press has worked, or what he has caught. What
    /// stays can be heard later.
    /// </summary>
    static bool IsAwaitedBefore(Saying saying, Saying other) => other.Turn == Saying.Rank.Answer && saying.Turn switch
    {
        Saying.Rank.Answer when saying.Face is null => other.Face is not null || (other.IsLasting && !saying.IsLasting),
        Saying.Rank.Find => other.Face is not null,
        _ => false,
    };

    /// <summary>What has hardly been read is said once more.</summary>
    void LetPass(Saying interrupted, Saying next)
    {
        if (waiting.Exists(other => other.Saying == interrupted))
            return;
        if (!IsKnown(interrupted))
            waiting.Insert(waiting.FindIndex(other => other.Saying == next) + 1, (interrupted, speakingUntil));
        reading?.Stop();
    }

    /// <summary>The player has read enough of it to do without the rest.</summary>
    bool IsKnown(Saying saying) => !saying.IsLasting && saying.Seconds - leftToRead
        > (saying.IsImportant ? saying.Seconds / 2 : Math.Min(saying.Seconds / 2, SecondsToKnow));

    async Task SpeakInTurn()
    {
        while (waiting.Count > 0)
        {
            (speaking, speakingUntil) = waiting[0];
            waiting.RemoveAt(0);
            Settle();
            if (speaking.IsOver() || Now > speakingUntil)
                continue;
            await Speak(speaking);
            if (Screen is not null && speaking.IsLasting && !speaking.IsOver())
                waiting.Insert(waiting.FindLastIndex(IsPressing) + 1, (speaking, speakingUntil));
        }
        speaking = null;
        Settle();
    }

    static bool IsPressing((Saying Saying, double Until) other) => other.Saying.Turn <= Saying.Rank.Find;

    /// <summary>Who may be seen while nobody speaks.</summary>
    void Settle()
    {
        if (Now - aimSince >= AimSeconds)
            TakeAim();
        Opacity = Screen!.HasToast ? 0 : 1; // which would cut the line in half
        warning.IsVisible = speaking is null;
        resting.IsVisible = speaking is null && !warning.Children.Any(static line => line.IsVisible);
        proposal.IsVisible = !HasBoss && !HasTask && !IsHushed && due.Kind == AdviceKind.None
            && proposal.Children.Any(static line => line.IsVisible);
        aim.IsVisible = HasAim && !IsHushed;
        AgeProposal();
        var count = tasks.Count(static other => other.Task.IsVisible);
        var turn = count > 1 ? (int)(Now / TaskSeconds) % count : 0;
        foreach (var (task, place) in tasks)
            place.IsVisible = task.IsVisible && turn-- == 0;
        GuardFinger();
    }

    /// <summary>
    /// What has only just come is not pressed by mistake: the aim that could be read there before is meant, or else the
    /// fight. Words of the moment lead nowhere, so whoever presses them still means the aim before them.
    /// </summary>
    void GuardFinger()
    {
        var who = resting.IsVisible ? resting.Children.FirstOrDefault(static node => node.IsVisible) : null;
        // The numbers of the aim run, and it still means the same.
        var words = who == aim ? null : who?.All().OfType<SpeechLine>().FirstOrDefault()?.Words;
        var now = (who, words, due.Kind, due.Slot, due.Name);
        if (now != standing)
            (standing, standsSince) = (now, Now);
        RememberAim(isThere: who == aim);
        resting.IsInert = Now - standsSince < FingerSeconds && (who != aim || read is null);
        KeepWayToAim(who == aim);
    }

    /// <summary>What the player has read of the aim, and may be on his way to.</summary>
    void RememberAim(bool isThere)
    {
        // While an enemy calls something out, the strip is empty. A call for the player's hand can itself be meant, once
        // he has had time to read it.
        var isOnWay = read is not null && aim.Words.Length > 0
            && (IsHushed || speaking is { IsLasting: false } || (IsCalling && Now - aimSeen < CallSeconds));
        if (Now - standsSince > WaySeconds)
            read = isThere ? due : isOnWay ? read : null;
        if (isThere)
            (aimSeen, latest) = (Now, (due, due.IsSameAs(latest.Due) ? latest.Since : Now));
        else if (read is not null && Now - latest.Since > WaySeconds)
            read = latest.Due; // somebody has spoken soon after the aim had changed
    }

    /// <summary>Whoever speaks may need less room than the aim, whose arrow is at its very end.</summary>
    void KeepWayToAim(bool isThere)
    {
        wayToAim.IsInert = isThere || read is null;
        if (isThere)
            (wayToAim.Left, wayToAim.Width) = (aim.ToCanvas(default).X - ToCanvas(default).X, aim.Size.Width);
    }

    void AgeProposal()
    {
        var (now, before) = (Now, lastLook);
        lastLook = now;
        // A proposal that was interrupted only needs the rest of its time.
        if (!proposal.Children.Any(static line => line.IsVisible))
            proposedFor = 0;
        else if (proposal.IsVisible && resting.IsVisible && Screen is { Windows.Count: 0 })
            proposedFor += (float)(now - before);
        if (proposedFor > ProposalSeconds)
            proposal.Children[0].IsVisible = false;
    }

    async Task Speak(Saying saying)
    {
        var line = new SpeechLine(saying.Icon, saying.Colour)
        {
            Face = saying.Face, Self = Align.Center, OnPress = aim.OnPress, OnClick = aim.OnClick,
        };
        line.Show(saying.Words, saying.Name, saying.Amount);
        Add(line);
        saying.OnBegun();
        _ = line.SlideFrom(-24, 0.2f);
        (leftToRead, var last) = (saying.Seconds, Now);
        reading = line.Tween(float.PositiveInfinity, Ease.Linear, _ =>
        {
            // Whoever was next began to speak while the scene went away.
            if (Screen is not { } screen)
            {
                waiting.Clear();
                reading?.Stop();
                return;
            }
            var now = screen.Time;
            line.IsInert = read is null; // a finger on its way to the aim means that, and any other the fight
            // Behind a window nobody reads it: it would only distract from that, and may be old news afterwards.
            var isSilent = IsSilent(saying);
            var isHidden = isSilent || AttentionRunner.IsCovered(screen);
            line.IsVisible = screen.Windows.Count == 0 && !isSilent;
            leftToRead -= isHidden ? 0 : (float)(now - last);
            last = now;
            var spare = saying.IsStory && waiting.Count == 0 ? StorySeconds : 0;
            var isOld = isHidden && (IsKnown(saying) || now > speakingUntil);
            // What is still there can be read again after what soon is not.
            var stays = saying.IsLasting && !waiting.Exists(IsPressing);
            if ((leftToRead <= -spare && !stays) || isOld || saying.IsOver())
                reading?.Stop();
        });
        await reading;
        if (leftToRead <= 0 || IsKnown(saying))
            saying.OnRead();
        await line.FadeTo(0, 0.15f);
        Remove(line);
    }
}
