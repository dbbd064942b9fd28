namespace OSTREL.Server;

/// <summary>How many of something a player wants to buy or to sell.</summary>
static class Quantity
{
    /// <summary>Whole and at least one.</summary>
    /// <param name="most">More than an int is more than anybody has.</param>
    public static int Read(string text, int most = int.MaxValue)
    {
        Reasons.NotAllowed.Unless(LargeNumber.TryParse(text, out var count)
            && count >= 1 && count <= most && LargeNumber.Floor(count) == count);
        return (int)count;
    }
}
