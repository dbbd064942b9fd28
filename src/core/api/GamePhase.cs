namespace OSTREL.Common;

/// <summary>How far the service has opened. Around the token's start only the wallet is open.</summary>
public enum GamePhase { None, Beta, Before_TGE, After_TGE }
