namespace Tests;

public sealed class TitleTests
{
    [Fact]
    public void A_guest_gives_one_name_and_comes_back_without_a_word()
    {
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        stage.Tap("Next").Type("Name", "Olga ß!").Tap("OK").WaitFor("The key is yours, Olga .");
        stage.Reach("InGame");
    }
}
