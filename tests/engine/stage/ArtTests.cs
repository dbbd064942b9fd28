using OSTREL.Common;
using OSTREL.Generator;
using OSTREL.Shared;

namespace Tests;

public sealed class ArtTests
{
    /// <summary>
    /// A mistake in an art file names its line, but only when somebody wears it. Here everybody does.
    /// </summary>
    [Fact]
    public void Every_art_file_can_be_built()
    {
        var art = Json.ReadContent<StageArt>("art/cast.json");
        var files = new[] { "parts", "monsters" }
            .SelectMany(folder => Directory.GetFiles(Path.Combine(ArtFolder.Path, folder)).Select(file =>
                ($"{folder}/{Path.GetFileName(file)}", "")))
            .Concat(art.Rooms.SelectMany(row => row.Patterns.Select(pattern => ($"rooms/{row.Room}.txt", pattern))))
            .Concat(art.Monsters.Select(row => ($"monsters/{row.Model}.txt", "")))
            .Append(($"monsters/{art.Mimic}.txt", ""))
            .Select(((string Path, string Pattern) file) => file);

        Assert.Empty(files.AsParallel().Select(file =>
        {
            try
            {
                var model = Model.Get(file.Path, file.Pattern);
                return model.Triangles > 100_000 ? $"{file} is too heavy."
                    : IsLit(model) ? "" : $"{file} has corners that no light can find; the whole figure would vanish.";
            }
            catch (Exception fault)
            {
                return fault.Message;
            }
        }).Where(problem => problem.Length > 0));
    }

    [Fact]
    public void The_wardrobe_names_only_what_exists()
    {
        var wardrobe = Wardrobe.Load();
        var parts = wardrobe.Races.SelectMany(race => race.MaleHair.Concat(race.FemaleHair).Append(race.Head))
            .Concat(wardrobe.Jobs.SelectMany(job => job.Bodies.Concat(job.Gear).Concat(job.Weapons)));
        var faces = wardrobe.Races.SelectMany(race => race.MaleFaces.Concat(race.FemaleFaces)).Concat(wardrobe.Marks);

        Assert.Empty(Missing("parts", parts).Concat(Missing("faces", faces)));

        static IEnumerable<string> Missing(string folder, IEnumerable<string> names) =>
            names.SelectMany(name => name.Split(' ')).Distinct()
                .Where(name => !File.Exists(Path.Combine(ArtFolder.Path, folder, name + ".txt")));
    }

    static bool IsLit(Model model) => model.Bones.Values.SelectMany(meshes => meshes)
        .SelectMany(mesh => mesh.Vertices).All(vertex => vertex.Normal.LengthSquared() > 0.5f);
}
