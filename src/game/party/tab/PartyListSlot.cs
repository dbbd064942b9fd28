namespace OSTREL.InGame;

/// <summary>A slot of a party: who stands there, how hard they strike, their skills, and what gold buys next.</summary>
public sealed class PartyListSlot : Row
{
    /// <summary>What only changes with the adventurer. It is compared by identity, for every frame asks.</summary>
    /// <param name="userAdventurerId">0 as long as nobody has come.</param>
    /// <param name="mastery">The adventurer's own level.</param>
    /// <param name="skills">Those that do not work yet are pale.</param>
    /// <param name="skillWords">What these icons stand for.</param>
    /// <param name="isAtHome">This dungeon makes them stronger.</param>
    /// <param name="canLearn">A shard for them is here.</param>
    public sealed class Person(
        AdventurerData born, uint userAdventurerId, string name, string mastery,
        (string Icon, bool IsAwake)[] skills, string skillWords, bool isAtHome, bool canLearn)
    {
        public uint UserAdventurerId => userAdventurerId;
        public AdventurerData Born => born;
        public string Name => name;
        public string Mastery => mastery;
        public (string Icon, bool IsAwake)[] Skills => skills;
        public string SkillWords => skillWords;
        public bool IsAtHome => isAtHome;
        public bool CanLearn => canLearn;
    }

    /// <param name="Level">Of the slot, whoever stands there.</param>
    /// <param name="Count">The levels that one press buys.</param>
    /// <param name="Status">The icon of what has struck the adventurer.</param>
    /// <param name="StatusText">What it is and how long it lasts. He does no damage meanwhile.</param>
    /// <param name="IsPupil">The first who can learn from a shard: it is enough to mark one.</param>
    /// <param name="IsAdvised">The number of levels is the one that the adviser has promised.</param>
    /// <param name="IsBusy">A purchase is on its way.</param>
    public readonly record struct Look(
        Person Person, double Level, Amount Damage, PartyInfoUIRunner.CoinConsumType Buys, Offer Offer, double Count,
        Jump Next, Amount Price, Amount Gain, string Status, string StatusText, bool IsPupil, bool IsAdvised,
        bool IsBusy);

    readonly PlaceSign place;
    readonly ThumbnailUI thumbnail = new();
    readonly Badge pupil = new();
    readonly Icon status = new("", 72) { Right = -12, Bottom = 0 };
    readonly Label statusText = new("", TextStyle.Small.Bold)
    {
        Colour = Skin.Text2, Shrink = 1, Least = 28,
    };
    readonly Label name = new("", TextStyle.Head) { Grow = 1, Shrink = 1, Least = 32 };
    readonly PartyTraitsUI traits;
    readonly Number damage = new(TextStyle.Head) { Shrink = 1 };
    readonly Row strength;
    readonly Row skills;
    readonly Row foot;
    readonly JumpLabel next = new();
    readonly BuyButton buy;

    /// <summary>Lets a lesson's finger that looks for the button to let somebody in find it in this row.</summary>
    readonly Overlay wayIn = new()
    {
        Name = PartyInfoUI.LetIn, Left = 0, Right = 0, Top = 0, Bottom = 0, IsInert = true, IsVisible = false,
    };
    Look shown;
    PartingWords? parting;

    public static string NameOf(int order) => $"Slot {order}";
    public static string BuyButton(int order) => $"Buy {order}";

    public PartyListSlot(int order)
    {
        (Height, Gap, Padding, Ground) = (232, 24, (22, 22, 22, 30), Skin.Card);
        Name = NameOf(order);
        buy = new() { Name = BuyButton(order), Sound = "" };
        buy.Add(wayIn);
        traits = new() { Name = $"Traits {order}" };
        // The long way in which great numbers are written must not push what stands beside them.
        strength = new() { Gap = 8, Shrink = 1, Children = [new Icon("damage", 52), damage] };
        skills = new() { Name = $"Skills {order}", Gap = 8, Height = 62, Self = Align.Start };
        skills.Meaning = () => new(Localizer.GetString("INGAME_PartyCompact_SKILLS"), shown.Person.SkillWords);
        skills.OnClick = () => Screen!.ShowTooltip(skills, skills.Meaning());
        foot = new() { Gap = 16, Children = [skills, new Overlay { Grow = 1 }, next] };
        thumbnail.Add(status);
        thumbnail.Add(pupil);
        place = new(new PartyPlace(order).InParty) { Name = $"Place {order}" };
        Children =
        [
            place, thumbnail,
            new Column
            {
                Grow = 1, Gap = 2,
                Children =
                [
                    new Row { Gap = 8, Children = [name, traits] },
                    new Row { Height = 56, Gap = 16, Children = [strength, statusText] },
                    foot,
                ],
            },
            buy,
        ];
    }

    /// <summary>The gold button was pressed.</summary>
    public Action? OnConsume { get => buy.OnClick; set => buy.OnClick = value; }

    /// <summary>Who is shown; 0 for somebody who has not come yet.</summary>
    public uint UserAdventurerId => shown.Person?.UserAdventurerId ?? 0;

    /// <summary>Signs for job, race and character. The player gets them once he can choose between people.</summary>
    public bool HasSigns
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (shown.Person is { } person)
                ShowSigns(person);
        }
    }

    /// <summary>Whoever waits at the gate is let in by this row's button, and by no other.</summary>
    public bool IsWayIn { set => wayIn.IsVisible = value; }

    /// <summary>The gold button, at which a finger may point.</summary>
    public Node ConsumeButton => buy;

    /// <summary>Somebody has gone who stood here. The words of whoever went before him are over.</summary>
    internal void Part(PartingWords words)
    {
        EndParting();
        Add(parting = words);
    }

    /// <summary>Removes the farewell, for the row has something newer to tell.</summary>
    internal void EndParting()
    {
        if (parting is { Parent: not null } last)
            Remove(last);
    }

    /// <summary>
    /// Tells one after the other which skills its new level has opened. It is a part of the slot: over the list it
    /// would lie on the fight when the slot is out of sight.
    /// </summary>
    public void PlaySkillUnlocks(IEnumerable<(string Icon, string Name)> skills)
    {
        EndParting();
        foreach (var (index, (icon, name)) in skills.Index())
            Add(new AdventurerSkillUnlock(icon, name, foot, delay: index * AdventurerSkillUnlock.Seconds)
            {
                Left = 346, Top = 150,
            });
    }

    public void Show(Look look)
    {
        if (look == shown)
            return;
        if (look.Person != shown.Person)
            Show(look.Person);
        if (look.Level != shown.Level)
            EndParting(); // they may speak of the level before
        (place.Level, damage.Value) = (look.Level, look.Damage);
        var isComing = look.Buys == PartyInfoUIRunner.CoinConsumType.SlotUnlock;
        (place.IsFree, status.Image, status.IsVisible) = (isComing, look.Status, look.Status.Length > 0);
        statusText.Text = isComing ? Localizer.GetString("INGAME_PartyListSlot_ATGATE") : look.StatusText;
        (statusText.IsVisible, strength.IsVisible) = (statusText.Text.Length > 0, look.StatusText.Length == 0);
        next.Show(look.Next);
        next.IsVisible = strength.IsVisible;
        if ((look.Buys, look.Count, look.Offer, look.Price, look.IsAdvised)
            != (shown.Buys, shown.Count, shown.Offer, shown.Price, shown.IsAdvised))
            buy.Show(look.Offer, TextOf(look), look.Price, look.Gain);
        else
            buy.CountTo(look.Price, look.Gain);
        (buy.IsWaiting, pupil.Count) = (look.IsBusy, look.IsPupil ? Badge.AtLeisure : 0);
        shown = look;
    }

    void Show(Person person)
    {
        thumbnail.Init(person.Born);
        // Who has not trained yet would only show a second 1 beside the slot's.
        thumbnail.Level = int.TryParse(person.Mastery, out var mastery) && mastery > 1 ? mastery : 0;
        name.Text = person.Name;
        traits.Show(person.Born, person.IsAtHome);
        ShowSigns(person);
    }

    void ShowSigns(Person person)
    {
        traits.IsVisible = HasSigns;
        skills.Children =
        [
            .. person.Skills.Where(skill => skill.IsAwake || HasSigns)
                .Select(skill => new Icon(skill.Icon, 62) { Opacity = skill.IsAwake ? 1 : 0.4f }),
        ];
    }

    static string TextOf(Look look) => (look.Offer, look.Buys) switch
    {
        (Offer.Maximum, _) => Localizer.GetString("COMMON_Common_MAX"),
        (_, PartyInfoUIRunner.CoinConsumType.SlotUnlock) => Localizer.GetString("INGAME_PartyListSlot_UNLOCK"),
        (_, PartyInfoUIRunner.CoinConsumType.SlotEnable) => Localizer.GetString("INGAME_PartyListSlot_ACTIVE"),
        _ => LevelOffer.WordsFor(look.Count, look.IsAdvised),
    };
}
