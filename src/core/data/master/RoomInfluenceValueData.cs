using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A stretch of rooms and how many of them count as one for the tokens of a run.</summary>
public sealed record RoomInfluenceValueData : DataBankItem
{
    [JsonProperty("no")] public int Number { get; init; }
    [JsonProperty("border_room_num")] public int BorderRoomNum { get; init; }
    [JsonProperty("influence_value")] public int InfluenceValue { get; init; }
}

public sealed class RoomInfluenceValueDataBank : DataBank<RoomInfluenceValueData>
{
    const float Scale = 100000; // each stretch is cut to five decimals

    public float GetInfluenceValue(int progressRoomNum)
    {
        var result = 0f;
        var border = 0;
        var left = progressRoomNum;
        foreach (var band in GetAll().OrderBy(row => row.Number))
        {
            if (left < 1)
                break;
            var rooms = band.BorderRoomNum < 1 ? left : Math.Min(left, band.BorderRoomNum - border);
            left -= rooms;
            border = band.BorderRoomNum;
            result += MathF.Floor(Scale * ((float)rooms / band.InfluenceValue)) / Scale;
        }
        return result;
    }
}
