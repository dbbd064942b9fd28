namespace OSTREL.InGame;

/// <summary>What is written about an adventurer who is out of action.</summary>
static class StatusTexts
{
    extension(StatusEffect.State status)
    {
        /// <summary>
        /// The time left, in the player's own units. Whoever still lies there is not back in 0 seconds.
        /// </summary>
        public string TimeLeft => status.GetShortTimeString() is [.. var number, var unit]
            ? Localizer.GetStringFormat($"UNIT_SHORT_{unit}", number == "0" ? "1" : number)
            : "";

        public string Ailment => Localizer.GetString(MasterData.AdventurerStatuses.GetData(status.Id).Name);

        public string Sentence =>
            Localizer.GetStringFormat("INGAME_PartyListSlot_OUT", status.Ailment, status.TimeLeft);
    }

    /// <summary>Who has struck whom, and for how long.</summary>
    /// <param name="culprit">The label of a name.</param>
    /// <param name="struck">One name, or how many: more names would not fit into the line.</param>
    /// <param name="isOver">It was not now, but they are still out.</param>
    public static string OfBlow(
        string culprit, string struck, IEnumerable<StatusEffect.State> statuses, bool isOver = false)
    {
        StatusEffect.State[] longestFirst =
            [.. statuses.OrderByDescending(static status => status.EndAt).DistinctBy(static status => status.Id)];
        return Localizer.GetStringFormat(
            isOver ? "INGAME_Hurt_STILL" : "INGAME_AdventurerSpeechBalloon_CONTENT", struck,
            Localizer.ListOf(longestFirst.Select(static status => status.Ailment)),
            longestFirst[0].TimeLeft, Localizer.GetString(culprit));
    }
}
