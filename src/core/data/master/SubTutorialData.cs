using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>Help that opens at a place of the game.</summary>
public sealed record SubTutorialData : DataBankItem
{
    [JsonProperty("place_type")] public int PlaceType { get; init; }
    [JsonProperty("place_param")] public string PlaceParam { get; init; } = "";
    [JsonProperty("image_group_id")] public int ImageGroupId { get; init; }

    [JsonIgnore] public PlaceTypeEnum GetPlaceTypeEnum => (PlaceTypeEnum)PlaceType;

    public enum PlaceTypeEnum { None, DungeonChange, MintContents, AdventurerFarewell, Monument, AdventurerDetail }
}

public sealed class SubTutorialDataBank : DataBank<SubTutorialData>
{
    public IEnumerable<SubTutorialData> GetByPlace(SubTutorialData.PlaceTypeEnum placeTypeEnum, string placeParam) =>
        GetAll().Where(row => row.GetPlaceTypeEnum == placeTypeEnum && row.PlaceParam == placeParam);
}
