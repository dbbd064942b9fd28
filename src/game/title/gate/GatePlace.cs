namespace OSTREL.Title;

/// <summary>
/// Where somebody stands before the gate. Six of them stand so that each looks out between those before him: no hat
/// hides a face, and no staff crosses one, whoever has which place.
/// </summary>
readonly record struct GatePlace(float Middle, float Foot, float Height)
{
    public static readonly GatePlace
        Front = new(720, 2185, 790), Left = new(225, 2165, 710), Right = new(1215, 2165, 710),
        BackLeft = new(425, 1820, 665), BackRight = new(1025, 1820, 665), Rear = new(720, 1645, 610);
}
