namespace OSTREL.InGame;

/// <summary>Job, race and character of somebody as signs, which a touch puts into words.</summary>
sealed class PartyTraitsUI : Row
{
    public PartyTraitsUI() => Gap = 8;

    /// <param name="isAtHome">This dungeon makes them stronger.</param>
    public void Show(AdventurerData born, bool isAtHome)
    {
        Children =
        [
            Sign("damage_up", isAtHome), Sign($"{born.Job}_Icon"), Sign($"{born.Race}_Icon"),
            Sign($"{born.Alignment}_Icon"),
        ];
        var title = PersonalWords.TraitsOf(born);
        var text = Localizer.GetString(
            isAtHome ? "ADVENTURER_DUNGEONEFFECT_DETAIL" : "INGAME_PartyListSlot_TRAITS");
        Meaning = () => new(title, text);
        OnClick = () => Screen!.ShowTooltip(this, Meaning());
    }

    static Icon Sign(string image, bool isVisible = true) => new(image, 56) { IsVisible = isVisible };
}
