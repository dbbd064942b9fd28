namespace OSTREL.InGame;

/// <summary>The places of the footer. The shop is a scene of its own; the market is a part of it.</summary>
public enum FooterType { None, PlayerInfo, PartyInfo, Artifact, Shop, Market }

/// <summary>What is new behind the shop's tab.</summary>
public enum CampNormalNotificationName { AdventurerMintContents, Shop, Monument }
