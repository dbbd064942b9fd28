using Loomwork;

namespace Tests;

public sealed class PopupTests : IDisposable
{
    const string Sweeping = "We are sweeping the stairs. The gate opens again soon.";

    readonly PopupStage stage = new();
    readonly List<string> paid = [];

    public void Dispose() => stage.Dispose();

    void Ask(string what, bool isClose = true) => stage.Do(world => PopupRunner.OpenMessagePopup(
        world, "Buy", what, "Yes " + what, "No " + what, isClose, Render.Just(_ => paid.Add(what))));

    void PressBeside()
    {
        stage.Screen.Point(new(20, 20), isNowDown: true);
        stage.Screen.Point(new(20, 20), isNowDown: false);
    }

    [Fact]
    public void Popups_close_one_by_one_and_only_yes_pays_once_it_has_gone()
    {
        foreach (var what in new[] { "a", "b", "c", "d" })
            Ask(what);

        stage.Screen.PressKey(Key.Escape);
        stage.Step(20);
        Assert.Throws<InvalidOperationException>(() => stage.Screen.Tap("Yes b")); // it lies below
        PressBeside();
        stage.Step(20);
        stage.Screen.Tap("Yes b");
        Assert.Empty(paid);
        stage.Step(20);
        Assert.Equal(["b"], paid);

        stage.Tap("No a");
        Ask("e", isClose: false);
        stage.Screen.PressKey(Key.Escape); // says no
        stage.Step(20);
        Assert.Equal(["b"], paid);
        Assert.Empty(stage.Screen.Windows);
    }

    [Fact]
    public void Each_kind_closes_in_each_way_except_for_those_that_want_an_answer()
    {
        var error = new ApiList.ErrorHandleData(new() { ErrorCode = "0102" }, 12, IsReturnBoot: false);
        (Action<World> Open, int Ways)[] kinds =
        [
            (world => PopupRunner.OpenMessagePopup(world, "", "Text", "Yes", isClose: true), 3),
            (world => PopupRunner.OpenTooltipPopup(world, "Text"), 3),
            (world => PopupRunner.OpenAccordionPopup(world, "Title", [new("Heading", [new("Entry", "Text")])]), 3),
            (world => PopupRunner.OpenErrorPopup(world, error, ""), 1),
            (PopupRunner.OpenForcedUpdatePopup, 0),
        ];
        Action[] ways =
        [
            () => stage.Screen.PressKey(Key.Escape), PressBeside,
            () => stage.Screen.Windows[^1].CloseButton.OnClick!(),
        ];
        foreach (var (open, count) in kinds)
            foreach (var (way, close) in ways.Index().Take(Math.Max(count, 2))) // the others have no such button
            {
                var before = stage.Screen.Windows.Count;
                stage.Do(open);
                close();
                stage.Step(20);
                Assert.Equal(way < count ? before : before + 1, stage.Screen.Windows.Count);
            }
    }

    [Fact]
    public void A_closing_popup_takes_no_second_answer()
    {
        Ask("a");
        var place = stage.Screen.Find("Yes a")!.ToCanvas(new(40, 40));

        stage.Screen.Tap("No a");
        stage.Screen.Point(place, isNowDown: true);
        stage.Screen.Point(place, isNowDown: false);
        stage.Step(20);

        Assert.Empty(paid);
    }

    [Theory]
    [InlineData("0102", 61, "", "", "That did not work", "Not enough UT.", true)] // money may hang in the air
    [InlineData("1503", 3, "", "", "That did not work", Sweeping, false)]
    [InlineData("1503", 12, "", "", "The gate is closed", Sweeping, false)]
    [InlineData("0102", 12, "EMPTY", "Its own words", "", "Its own words", false)]
    [InlineData(
        "0999", 55, "", "", "That did not work",
        "That was our mistake. Nothing of yours is lost.\n\nErrorCode:0999:055\nOops", false)]
    public void An_error_says_what_is_known_of_it(
        string server, int client, string ownTitle, string ownText, string title, string text, bool hasContact)
    {
        var error = new ApiList.ErrorHandleData(
            new() { ErrorCode = server, Message = "Oops" }, client, IsReturnBoot: false, "", ownTitle, ownText);
        stage.Do(world => PopupRunner.OpenErrorPopup(world, error, ""));

        Assert.Equal((title, text), PopupRunner.ErrorMessageHandle(error));
        Assert.True(stage.Screen.Shows(text));
        Assert.Equal(hasContact, stage.Screen.Shows("Contact"));
        PressBeside();
        stage.Step(20);
        stage.Tap("OK"); // nothing but the answer closes it
        Assert.Empty(stage.Screen.Windows);
    }

    [Fact]
    public void Errors_that_lead_to_the_start_say_so_once()
    {
        var error = new ApiList.ErrorHandleData(new() { ErrorCode = "0" }, 12, IsReturnBoot: true);
        for (var call = 0; call < 3; call++)
            stage.Do(world => PopupRunner.OpenErrorPopup(world, error, ""));
        Assert.Single(stage.Screen.Windows);
        stage.Tap("OK");
        Assert.True(stage.HasLeft);
    }
}
