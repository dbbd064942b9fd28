namespace Tests;

public class PicturesTests
{
    public static TheoryData<string> Names => [.. Pictures.All().Select(item => item.Picture.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_registered_view_can_be_drawn(string name)
    {
        using var assets = new Assets(TestContext.Content);
        var (picture, make) = Pictures.All().Single(item => item.Picture.Name == name);
        using var bitmap = Pictures.Draw(assets, picture, make, 0.25f);
    }
}
