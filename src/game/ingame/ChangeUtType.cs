namespace OSTREL.DEBUG;

/// <summary>After which action the player's tokens are read again. It only helps to find out why.</summary>
public enum ChangeUtType
{
    None = 0,
    Prestige = 1,
    SkillBoardReset = 2,
    MiningPowerRecovery = 3,
    ProficiencyLevelUp = 4,
    ItemBox = 5,
    PresentBox = 6,
    EventReward = 7,
    UpdateDungeon = 8,
    MarketPurchase = 9,
    ShopPurchase = 10,
    RestorePrestigeNum = 13,
}
