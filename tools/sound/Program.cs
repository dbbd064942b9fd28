using System.Diagnostics;
using GameSound;
using GameSound.Files;
using GameSound.Music;
using GameSound.Synth;

// Renders everything, or only what is named:  dotnet run -c Release -- OUT-FOLDER [NAME...]
var output = args.Length > 0 ? args[0] : "out";
var wanted = args.Skip(1).ToHashSet(StringComparer.OrdinalIgnoreCase);
bool Wanted(string name) => wanted.Count == 0 || wanted.Any(word => name.StartsWith(word, StringComparison.OrdinalIgnoreCase));

var clock = Stopwatch.StartNew();
Directory.CreateDirectory(Path.Combine(output, "effects"));
Directory.CreateDirectory(Path.Combine(output, "music"));

var library = SoundLibrary.Load(Path.Combine(AppContext.BaseDirectory, "content", "sound"));
Console.WriteLine($"{library.Instruments.Count} instruments ready after {clock.Elapsed.TotalSeconds:0.0} s");

Parallel.ForEach(library.Effects.Where(effect => Wanted(effect.Name)), effect =>
{
    foreach (var (name, sound) in effect.Render())
    {
        WavFile.Write(Path.Combine(output, "effects", name + ".wav"), sound);
        Console.WriteLine($"{name,-18} {sound.Seconds,5:0.00} s  {Loudness.Loudest(sound),6:0.0} LUFS  peak {Decibels.FromGain(sound.Peak()),5:0.0} dB");
    }
});
Console.WriteLine($"effects ready after {clock.Elapsed.TotalSeconds:0.0} s");

Parallel.ForEach(library.Scores.Where(score => Wanted(score.Key)), entry =>
{
    var (name, score) = entry;
    foreach (var fault in Theory.Check(score)) Console.WriteLine($"{name}: {fault}");
    var track = new Performance(score, library.Instruments).Render(name);
    Parallel.Invoke(
        () => OggFile.Write(Path.Combine(output, "music", $"{name}.intro.ogg"), track.Intro, quality: 0.4f, loops: false),
        () => OggFile.Write(Path.Combine(output, "music", $"{name}.loop.ogg"), track.Loop, quality: 0.4f, loops: true));
    Console.WriteLine($"{name,-18} intro {track.Intro.Seconds:0.0} s, loop {track.Loop.Seconds:0.0} s, {Loudness.Integrated(track.Loop):0.0} LUFS, " +
        $"peak {Decibels.FromGain(track.Loop.Peak()):0.0} dB, done after {clock.Elapsed.TotalSeconds:0.0} s");
});
