namespace Tests;

/// <summary>Other servers and clients compute the same values, so these never change.</summary>
public class ApiHashTests
{
    const string Hash = "3b352f74837dbcd1b57c1e12f72dfa331572e0708258979fe63cb38b07eb1dd9";

    public ApiHashTests() => GameContext.Current = new(new ApiSettings
    {
        RequestSalt = "AbCdEfGhIj0123456789", RoundSuffix = "rnd01",
        ReplySalt = "0123456789KlMnOpQrSt", ReplyFiller = "pad42",
    });

    [Theory]
    [InlineData("""{"gold":"1e20"}""", "tok-1", 10, Hash)]
    [InlineData("", "", 11, "6eee36ba56255259a235b49d2aaaefb5a6ed06dee5741317e8dafaa2142a93b1")]
    public void A_secure_request(string body, string token, uint userDungeonId, string hash) =>
        Assert.Equal(hash, ApiHashHelper.GetRequestHash(body, ApiHashHelper.GetHashCount(userDungeonId), token));

    [Theory]
    [InlineData("{}", 1534742190)]
    [InlineData("""{"n":"é😀"}""", 3056535231)]
    public void A_reply(string body, uint check) => Assert.Equal(check, ApiHashHelper.GetResponseHash(body, Hash));
}
