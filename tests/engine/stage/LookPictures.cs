using OSTREL.Generator;

namespace Tests;

/// <summary>The whole cast on sheets, to be looked at next to each other.</summary>
static class LookPictures
{
    static readonly StageArt Art = OSTREL.Shared.Json.ReadContent<StageArt>("art/cast.json");

    [Picture("look-adventurers", height: 2500)]
    public static Node Adventurers() => Hundred(turn: 14);

    /// <summary>In films and in the town they also turn their backs to us.</summary>
    [Picture("look-backs", height: 2500)]
    public static Node Backs() => Hundred(turn: 130);

    [Picture("look-portraits", height: 1440)]
    public static Node Heads()
    {
        var looks = People(36);
        return Sheet(36, 6, 240, 240, i => Portraits.Paint(looks[i], 240));
    }

    /// <summary>All haircuts on all peoples: chance shows few of them, and players would find a crude one.</summary>
    [Picture("look-hair", height: 2704)]
    public static Node Hair()
    {
        var looks = Cuts();
        return Sheet(3 * looks.Length, 12, 120, 208, i => i % 3 == 0
            ? Portraits.Paint(looks[i / 3], 120)
            : Portraits.PaintFigure(looks[i / 3], 120, 208, turn: i % 3 * 90));
    }

    /// <summary>The same where something draws them in.</summary>
    [Picture("look-bands", height: 1300)]
    public static Node Bands()
    {
        var looks = Cuts("gear-band");
        return Sheet(looks.Length, 8, 180, 180, i => Portraits.Paint(looks[i], 180));
    }

    static HeroLook[] Cuts(params string[] gear) =>
    [
        .. Wardrobe.Load().Races.SelectMany(race => new[] { true, false }.SelectMany(isWoman =>
            race.Hair(isWoman).Select((cut, number) => new HeroLook(
                isWoman, "body-fighter", [race.Head, .. cut.Split(' '), .. gear],
                race.Faces(isWoman)[number % race.Faces(isWoman).Length].Split(' ')))))
            .DistinctBy(look => string.Join(' ', look.Worn)),
    ];

    /// <summary>Those whom every player meets.</summary>
    [Picture("look-first", height: 1000)]
    public static Node FirstPeople()
    {
        var looks = OSTREL.Shared.Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json")
            .Select(row => CharacterModelData.GetLook(new(row.AdventurerData))).ToList();
        return Sheet(looks.Count, 6, 240, 330, i => Portraits.PaintFigure(looks[i], 240, 330, turn: 14));
    }

    [Picture("look-relics", height: 1500)]
    public static Node Relics() => new Row
    {
        Wraps = true, Gap = 20, LineGap = 20, Padding = 40,
        Children =
        [
            .. OSTREL.Shared.Json.ReadContent<LegacyData[]>("master/legacy_items.json").Select(
                relic => new Portrait(152)
                {
                    Rarity = relic.Rarity, Children = [new Icon(relic.IconName, 120) { Self = Align.Center }],
                }),
        ],
    };

    [Picture("look-monsters", height: 14112)]
    public static Node Monsters()
    {
        string[] names = [.. Art.Monsters.Select(row => row.Model), Art.Mimic, "stand-in"];
        return Sheet(names.Length, 4, 360, 336, i => MonsterStudio.Paint(names[i], 360, 336));
    }

    [Picture("look-rooms", height: 6000)]
    public static Node Rooms()
    {
        var rooms = AllRooms();
        return Sheet(
            rooms.Length, 7, 205, 240, i => MonsterStudio.PaintRoom(rooms[i].Model, rooms[i].Pattern, 205, 240));
    }

    /// <summary>Each room through which a party can come, in its order.</summary>
    public static (string Model, string Pattern)[] AllRooms() =>
    [
        .. OSTREL.Shared.Json.ReadContent<RoomsData[]>("master/rooms.json")
            .Select(room => (Art.Rooms.First(row => row.Design == room.DesignId).Room, room.Pattern)).Distinct(),
    ];

    [Picture("look-battle", height: 2080)]
    public static Node BattleAboveLowPanel() => Fight("crypt", "A1", "dragon", 1440, 2080);

    [Picture("look-battle-high", height: 830)]
    public static Node BattleAboveHighPanel() => Fight("library", "C1", "owl", 1440, 830);

    [Picture("look-mimic", height: 1600)]
    public static Node Mimic() => new Picture
    {
        Texture = BattleStudio.Draw("library", "A1", 1440, 1600, (battle, now) =>
        {
            foreach (var (act, since, x) in new[]
                { (Act.Trot, .1f, -3.0f), (Act.Idle, 0f, -1.0f), (Act.Open, .25f, 1.0f), (Act.Trot, .3f, 3.0f) })
            {
                var chest = battle.MeetChest(Art.Mimic);
                chest.Shift = new(x, 0, 1.4f);
                chest.Do(act, now - since);
                battle.Guests.Add(chest);
            }
            return (null, Coins.Burst(new(1.0f, 1.1f, 1.6f), .35f, 30, .8f));
        }),
    };

    [Picture("look-scenes", height: 1504)]
    public static Node Scenes()
    {
        var keys = ScenePictures.Keys.ToList();
        var pictures = keys.Select(key => ScenePictures.Get(key)).ToList();
        Portraits.Finish();
        return new Row
        {
            Wraps = true, Gap = 12, LineGap = 12, Padding = 16,
            Children =
            [
                .. pictures.Select((picture, i) => new Overlay
                {
                    Width = 270, Height = 152,
                    Children =
                    [
                        new Picture { Texture = picture.GetAwaiter().GetResult() },
                        new Icon(ScenePictures.IconOf(keys[i]), 60) { Right = 8, Bottom = 8 },
                    ],
                }),
            ],
        };
    }

    [Picture("look-viewer", height: 2200)]
    public static Node Viewer()
    {
        var page = new CharacterCheck();
        var made = page.OnClickGenerate();
        Portraits.Finish();
        made.GetAwaiter().GetResult();
        return page;
    }

    [Picture("look-icons", height: 1344)]
    public static Node Icons() => new Row
    {
        Wraps = true, Gap = 8, LineGap = 8, Padding = 24, Ground = Skin.Card,
        Children =
        [
            .. Directory.GetFiles(Path.Combine(TestContext.Content, "icons"), "*.svg").Order().Select(file =>
                new Icon(Path.GetFileNameWithoutExtension(file), 76)),
        ],
    };

    static Node Fight(string room, string pattern, string monster, int width, int height) => new Picture
    {
        Texture = BattleStudio.Draw(room, pattern, width, height, (battle, now) =>
        {
            var looks = People(6, seed: 12);
            for (var place = 0; place < looks.Count; place++)
                battle.Hire(place, looks[place]).Do(Act.Idle, now);
            battle.Heroes[0]!.Do(battle.Heroes[0]!.Attack, now - .31f);
            battle.Heroes[4]!.Do(Act.Hurt, now - .08f);
            battle.Monster = battle.Meet(monster);
            return (null, null);
        }),
    };

    static List<HeroLook> People(int count, int seed = 3)
    {
        var generator = new AdventurerGenerator(new Random(seed));
        var looks = new AdventurerLooks();
        return [.. Enumerable.Range(1, count).Select(number => looks.Find(
            generator.Create((uint)number, tokenId: 0, AdventurerGenerator.AnyOne).CreateModelData()))];
    }

    static Node Hundred(float turn)
    {
        var looks = People(100);
        return Sheet(100, 10, 144, 250, i => Portraits.PaintFigure(looks[i], 144, 250, turn));
    }

    static Node Sheet(int count, int columns, int width, int height, Func<int, Painting> paint)
    {
        var paintings = new Painting[count];
        Parallel.For(0, count, i => paintings[i] = paint(i));
        var size = new SKImageInfo(width * columns, height * ((count + columns - 1) / columns));
        using var surface = SKSurface.Create(size);
        surface.Canvas.Clear(Skin.Raise);
        for (var i = 0; i < count; i++)
            using (var image = paintings[i].ToImage())
                surface.Canvas.DrawImage(
                    image, i % columns * width, i / columns * height, new SKSamplingOptions());
        return new Picture { Texture = surface.Snapshot(), Width = size.Width, Height = size.Height };
    }
}
