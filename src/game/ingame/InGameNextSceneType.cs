namespace OSTREL.InGame;

public enum InGameNextSceneType { Boot, Reload, MintContents }
