namespace OSTREL.InGame;

/// <summary>What an event is about, and so which window its button opens.</summary>
public enum EventName { None, Ranking, Mission, Campaign, BeginnerMission }
