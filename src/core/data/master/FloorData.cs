namespace OSTREL.Database.Master;

/// <summary>A floor. Its rooms and monsters name it by its id.</summary>
public sealed record FloorData : DataBankItem;
