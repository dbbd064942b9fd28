namespace Tests;

static class BootPictures
{
    [Picture("boot")]
    public static Node Boot() => new BootUI();

    [Picture("connecting")]
    public static Node Connecting() => new ConnectingUI();
}
