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

        public string Sentence => Localizer.GetStringFormat(
            "INGAME_PartyListSlot_OUT", Localizer.GetString(MasterData.AdventurerStatuses.GetData(status.Id).Name),
            status.TimeLeft);
    }
}
