using GameSound;
using GameSound.Files;
using GameSound.Music;
using GameSound.Synth;

// sound CONTENT CACHE         renders all sounds into CACHE, unless it holds them already
// sound CONTENT OUT NAME...   renders what begins with one of the names and prints its measures
var library = SoundLibrary.Load(Path.Combine(args[0], "sound"));
var wanted = args[2..];
var folder = wanted.Length > 0 ? args[1] : SoundCache.FolderFor(Path.Combine(args[0], "sound"), args[1]);
if (wanted.Length == 0 && Directory.Exists(folder))
    return 0;

// Written beside its place and then moved there, so that nobody finds half of the sounds.
var work = wanted.Length > 0 ? folder : $"{folder}.{Environment.ProcessId}";
try
{
    Render();
    if (work != folder)
        Directory.Move(work, folder);
    return 0;
}
catch (IOException) when (work != folder && Directory.Exists(folder))
{
    return 0; // somebody else was faster
}
catch (Exception fault) when (fault is AggregateException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine((fault.InnerException ?? fault).Message);
    return 1;
}
finally
{
    // Half of the sounds may have filled the disk, and the game needs room to save.
    if (work != folder && Directory.Exists(work))
        Directory.Delete(work, recursive: true);
}

bool IsWanted(string name) =>
    wanted.Length == 0 || wanted.Any(word => name.StartsWith(word, StringComparison.OrdinalIgnoreCase));

void Render()
{
    Directory.CreateDirectory(Path.Combine(work, "effects"));
    Directory.CreateDirectory(Path.Combine(work, "music"));
    Parallel.ForEach(library.Effects.Where(effect => IsWanted(effect.Name)), effect =>
    {
        foreach (var (name, sound) in effect.Render())
        {
            WavFile.Write(Path.Combine(work, "effects", name + ".wav"), sound);
            if (wanted.Length > 0)
                Console.WriteLine($"{name,-18} {sound.Seconds,5:0.00} s  {Loudness.Loudest(sound),6:0.0} LUFS");
        }
    });
    Parallel.ForEach(library.Scores.Where(score => IsWanted(score.Key)), entry =>
    {
        var (name, score) = entry;
        foreach (var fault in Theory.Check(score))
            Console.Error.WriteLine($"{name}: {fault}");
        var track = new Performance(score, library.Instruments).Render(name);
        Parallel.Invoke(
            () => WriteMusic($"{name}_Intro", track.Intro, loops: false),
            () => WriteMusic($"{name}_Loop", track.Loop, loops: true));
    });
}

void WriteMusic(string name, StereoBuffer sound, bool loops) =>
    OggFile.Write(Path.Combine(work, "music", $"{name}.ogg"), sound, quality: 0.4f, loops);
