using System.Reflection;

namespace Testing;

/// <summary>Finds and draws all that bears a <see cref="PictureAttribute"/>.</summary>
static class Pictures
{
    /// <summary>
    /// Draws the pictures whose name contains a word, for windows of this width. Returns how many failed.
    /// </summary>
    public static int Save(string folder, string word, int width, bool isJapanese)
    {
        Directory.CreateDirectory(folder);
        using var assets = new Assets(TestContext.Content);
        assets.Fonts.Myriads = SpokenNumber.Myriads;
        var (count, failures) = (0, 0);
        foreach (var (picture, make) in All().Where(item => item.Picture.Name.Contains(word)))
        {
            var (size, language) = (width == 720 ? "" : $"-{width}", isJapanese ? "-ja" : "");
            var path = Path.Combine(folder, $"{picture.Name}{size}{language}.png");
            try
            {
                Save(path, assets, picture, make, width / 1440f);
                count++;
                Console.WriteLine(Path.GetRelativePath(Environment.CurrentDirectory, path));
            }
            catch (Exception fault)
            {
                failures++;
                Console.WriteLine($"{picture.Name}: {fault}");
            }
        }
        Console.WriteLine(count + failures == 0
            ? $"No picture is called \"{word}\"."
            : $"{count} drawn, {failures} failed");
        return failures;
    }

    public static IEnumerable<(PictureAttribute Picture, Func<float, object> Make)> All() =>
        from type in typeof(Pictures).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let picture = method.GetCustomAttribute<PictureAttribute>()
        where picture is not null
        orderby picture.Name
        select (picture, (Func<float, object>)(scale => Make(method, scale)));

    static void Save(
        string path, Assets assets, PictureAttribute picture, Func<float, object> make, float scale)
    {
        using var bitmap = Draw(assets, picture, make, scale);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, quality: 100);
    }

    static object Make(MethodInfo method, float scale) => method.Invoke(
        null, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length > 0 ? [scale] : null, null)!;

    public static SKBitmap Draw(Assets assets, PictureAttribute picture, Func<float, object> make, float scale)
    {
        // The last picture's game may have left its own behind, which nobody steps any more.
        SynchronizationContext.SetSynchronizationContext(null);
        GameContext.Current = TestContext.Create();
        var made = make(scale);
        if (made is IPlayed stage)
            using (stage)
            {
                stage.Step(3);
                // Portraits are painted in the background, so the view gets them with the next frames.
                Portraits.Finish();
                stage.Step(3);
                return stage.Screen.Picture(Skin.Base, scale);
            }
        var screen = made as Screen ?? Show(assets, picture, (Node)made);
        // A run that was played for the picture ends with it, and takes its screen along.
        using var owner = GameContext.Current.Find<RunStage>() as IDisposable ?? screen;
        Portraits.Finish();
        return screen.Picture(Skin.Base, scale);
    }

    static Screen Show(Assets assets, PictureAttribute picture, Node view)
    {
        var screen = new Screen(assets, size: picture.Size) { HasMotion = false };
        if (view is Window window)
            _ = screen.Open(window);
        else
            screen.Content = view;
        return screen;
    }
}
