using System.Numerics;
using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class FightLayoutTests
{
    /// <summary>The call appears at the boss's name, for nobody stands there.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_boss_calls_its_blow_without_hiding_anybody_and_only_while_it_lives(bool isPanelLow)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        studio.Enemy.Enter(new(18, IsBoss: true, IsMiniBoss: true));
        studio.Enemy.Show(new("Moss Golem", 0.6f, 3e6, IsBoss: true, HasTeleporter: true, 17));

        studio.Enemy.AnnounceAttack("Mossy Embrace", 3);
        studio.Play(3);
        Assert.True(studio.Screen.Shows("Moss Golem")); // nobody has read that before
        studio.Enemy.AnnounceAttack("Mossy Embrace", 3);

        var info = studio.Layout.Hud.Children.OfType<EnemyInfoUI>().Single();
        Assert.Contains(info.All().OfType<Label>(), label => label.Text.Contains("Mossy Embrace"));
        var over = studio.Layout.Fight.Children.Where(node => node.IsVisible).SelectMany(node => node.All());
        Assert.DoesNotContain(over.OfType<Label>(), label => label.Text.Length > 0);

        studio.Play(0.1f);
        Assert.False(studio.Screen.Shows("Moss Golem"));
        _ = studio.Enemy.Die(new(IsBoss: true, IsMiniBoss: true, HasCoins: true, false, false));
        studio.Play(0.1f);
        Assert.True(studio.Screen.Shows("Moss Golem"));
        Assert.False(studio.Screen.Shows("Attack: Mossy Embrace"));
    }

    /// <summary>
    /// However fast somebody taps, and however large the numbers and the enemy. On the small stage bodies are free too.
    /// </summary>
    [Theory]
    [InlineData(true, false, "jelly", "crab", "snail")]
    [InlineData(false, false, "jelly", "crab", "snail")]
    [InlineData(true, true, "toad", "owl", "dragon")]
    [InlineData(false, true, "toad", "owl", "dragon")]
    public void No_words_lie_on_heads_bars_or_chests(bool isPanelLow, bool isBoss, params string[] models)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        var (fight, battle) = (studio.Fight, studio.Fight.Battle);
        SKRect Around(Vector3 foot, float left, float top, float right, float bottom)
        {
            var from = fight.Find(foot + new Vector3(left, top, 0));
            var to = fight.Find(foot + new Vector3(right, bottom, 0));
            return new(from.X, from.Y, to.X, to.Y);
        }
        for (var tool = 0; tool < 3; tool++)
            studio.Layout.RightMenu.Add(new RoundButton("menu", size: InGameLayout.ToolSize));
        studio.Enter(4, 17);
        studio.HireParty();
        studio.Enemy.Enter(new(18, isBoss, IsMiniBoss: true));
        studio.Mimics.Enter(EntityId.NewId(), "Mimic", "gold_up");
        studio.Finish();
        studio.Play(6);
        // Also of those who have leapt to the enemy.
        var heads = battle.Heroes.SelectMany(hero => new[] { hero!.Home, Battle.TargetFrom(hero.Home) })
            .Select(foot => Around(foot, -.35f, 1.9f, .35f, isPanelLow ? 1 : 0))
            .Append(Around(battle.Guests.Single().Shift, -.5f, 1, .5f, .3f)).ToList();
        var menu = studio.Layout.RightMenu;
        heads.Add(SKRect.Create(menu.ToCanvas(SKPoint.Empty), menu.Size));
        if (isBoss)
            heads.Add(new(0, 0, EnemyPicture.Hats, InGameLayout.EnemyInfoFoot));
        var brow = SKRect.Empty;
        foreach (var model in models)
        {
            studio.Play(0.8f);
            battle.Monster = battle.Meet(model);
            studio.Finish();
            var foot = fight.Find(Battle.MonsterPlace);
            var height = fight.HeightOf(battle.Monster);
            // On the small stage crowns and horns reach up between the signs.
            var (top, chin) = isPanelLow
                ? (foot.Y - height, foot.Y - height * 0.55f)
                : (MathF.Max(foot.Y - height, InGameLayout.EnemyInfoFoot), foot.Y);
            brow = new(foot.X - 90, top, foot.X + 90, chin);
            for (var hit = 0; hit < 20; hit++)
            {
                if (hit > 8)
                    studio.Enemy.ShowPartyHit(6.9e15);
                else
                    studio.Enemy.ShowHit(
                        new(6.9e15, IsCrit: hit % 5 == 0, IsMirrorBlade: hit % 3 == 0, IsBlazing: false));
                studio.Play(0.1f);
                Assert.All(studio.Layout.All().OfType<DamageNumber>(), number =>
                {
                    var words = SKRect.Create(number.ToCanvas(SKPoint.Empty), number.Size);
                    words.Inflate(0, -HitNumbers.Air);
                    Assert.InRange(words.Top, InGameLayout.EnemyInfoFoot - 60, studio.Layout.PanelEdge);
                    Assert.InRange(words.Right, 0, 1440);
                    Assert.DoesNotContain(heads.Append(brow), head => head.IntersectsWith(words));
                });
            }
        }

        var chest = fight.Find(battle.Guests.Single().Shift);
        studio.Screen.Point(new(chest.X * 0.1f, (chest.Y - 80) * 0.1f), isNowDown: true);
        studio.Mimics.Tell(new("Swallowed Star", "It tickled.", "House points", "+1", IsGold: false));
        studio.Play(2);
        var sign = studio.Layout.All().OfType<PrizeSign>().Single();
        var prize = SKRect.Create(sign.ToCanvas(SKPoint.Empty), sign.Size);
        Assert.InRange(prize.Right, 0, 1440);
        Assert.DoesNotContain(heads.Append(brow), head => head.IntersectsWith(prize));
    }

    /// <summary>On the small stage the enemy's head is right below the buttons.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_pointing_hand_lies_on_no_enemy(bool isPanelLow)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        foreach (var name in (string[])["Events", "Advice", "Menu"])
            studio.Layout.RightMenu.Add(new RoundButton("menu", size: InGameLayout.ToolSize) { Name = name });
        studio.Enter(4, 17);
        studio.Enemy.Enter(new(18, IsBoss: false, IsMiniBoss: false));
        studio.Finish();
        new TutorialUI(studio.Layout).Point("Events", patience: 0);
        studio.Play(1);
        var hand = Assert.IsType<PointingFinger>(studio.Screen.Find("Finger"));
        var head = studio.Fight.Find(Battle.MonsterPlace).Y - studio.Fight.HeightOf(studio.Fight.Battle.Monster!);
        Assert.InRange(hand.Top + hand.Size.Height, 0, head);

        studio.Layout.Speech.HasGreatBoss = true; // who has come meanwhile
        studio.Play(1);
        Assert.False(hand.IsVisible);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_mimic_is_called_while_it_can_be_seen(bool isPanelLow)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        studio.Enter(4, 17);
        studio.Mimics.Enter(EntityId.NewId(), "Mimic", "gold_up");
        studio.Finish();
        for (var guests = studio.Fight.Battle.Guests; guests.Count > 0; studio.Play(0.5f))
        {
            var place = studio.Fight.Find(guests.Single().Shift).X;
            if (Localizer.GetString("INGAME_Mimic_HINT").Split('\n').Any(studio.Screen.Shows))
                Assert.InRange(place, 0, 1440);
            else
                Assert.NotInRange(place, 200, 1300);
        }
    }

    [Fact]
    public void Of_quick_taps_only_the_last_can_be_read()
    {
        using var studio = new FightStudio(isPanelLow: true, scale: 0.1f);
        string Tap(float pause)
        {
            studio.Enemy.ShowHit(new(100, IsCrit: false, IsMirrorBlade: false, IsBlazing: false));
            studio.Play(pause);
            return string.Join(" ", studio.Layout.All().OfType<DamageNumber>()
                .SelectMany(number => number.All().OfType<Number>()).Select(number => $"{number.Letters}"));
        }
        Assert.Equal(["100", "100", ""], [Tap(0.1f), Tap(0.1f), Tap(1)]);
    }

    [Fact]
    public void The_list_goes_to_the_party_that_the_player_calls_and_to_no_other()
    {
        using var studio = new FightStudio(scale: 0.1f);
        var tab = new PartyInfoUI(parties: 2);
        studio.Layout.PanelContent.Add(tab);
        float Watch(int party)
        {
            studio.Stage.Show(default(StageLook) with
            {
                Party = party, OtherParty = new(3 - party, SecondsAsleep: 0, CanChange: true),
            });
            studio.Play(1);
            return tab.Heads[1].ToCanvas(default).Y;
        }

        var below = Watch(party: 1);
        Assert.Equal(below, Watch(party: 2));
        Watch(party: 1);
        studio.Screen.Tap("PartyChange");
        Assert.InRange(Watch(party: 2), studio.Layout.PanelEdge, below - 400);
    }

    [Fact]
    public void Whoever_shakes_the_sleepers_of_another_party_stays_with_his_own()
    {
        using var studio = new FightStudio(scale: 0.1f);
        var (shakes, changes) = (0, 0);
        studio.Stage.OnWakeOthers.Listen(_ => shakes++);
        studio.Stage.OnPartyChangeClick.Listen(_ => changes++);
        void Press(int asleep)
        {
            studio.Stage.Show(default(StageLook) with { Party = 1, OtherParty = new(2, asleep, CanChange: true) });
            studio.Play(0.1f);
            studio.Screen.Tap("PartyChange");
        }

        Press(asleep: 6);
        Press(asleep: 6);
        Press(asleep: 0); // a tap too many
        Assert.Equal((2, 0), (shakes, changes));
        studio.Play(8);
        Press(asleep: 0);
        Assert.Equal((2, 1), (shakes, changes));
    }

    /// <summary>The fight is long over when somebody wonders why the room is red.</summary>
    [Fact]
    public void Nothing_is_left_of_a_skill_that_has_ended()
    {
        using var studio = new FightStudio(scale: 0.1f);
        studio.Enter(4, 17);
        studio.HireParty();
        studio.Finish();
        studio.Play(1);
        foreach (var skill in Enum.GetValues<ActiveSkillType>()[1..])
        {
            studio.Skills.Show(skill, isRunning: true);
            studio.Play(0.1f);
            Assert.NotEqual(default, studio.Fight.Haze);
            Assert.All(studio.Fight.Battle.Heroes, hero => Assert.True(hero!.Shift.X > 0));
            studio.Skills.Show(skill, isRunning: false);
            studio.Play(1.2f);
            Assert.Equal(default, studio.Fight.Haze);
            Assert.All(studio.Fight.Battle.Heroes, hero => Assert.Equal(default, hero!.Shift));
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Nobody_stands_before_anothers_face(bool isPanelLow)
    {
        using var studio = new FightStudio(!isPanelLow, scale: 0.1f);
        studio.HireParty();
        studio.Layout.MovePanel(isPanelLow, 0).Finish();
        studio.Play(0.1f);
        SKPoint Find(Vector3 foot, float x, float y) => studio.Fight.Find(foot + new Vector3(x, y, 0));
        var heroes = studio.Fight.Battle.Heroes.OfType<Actor>().Select(hero => hero.Home).ToList();
        // Also while somebody strikes.
        Assert.All(heroes.SelectMany(home => new[] { (home, home), (home, Battle.TargetFrom(home)) }), one =>
        {
            var (home, hero) = one;
            Assert.True(Find(hero, 0, 0).Y < studio.Layout.PanelEdge);
            Assert.All(heroes.Where(other => other != home && other.Z > hero.Z - .5f), other =>
            {
                var (hair, face) = (.6f, .35f);
                var isBeside = Find(other, -hair, 1.3f).X > Find(hero, face, 1.3f).X
                    || Find(other, hair, 1.3f).X < Find(hero, -face, 1.3f).X;
                var isBelow = Find(other, 0, 1.9f).Y > Find(hero, 0, .95f).Y;
                Assert.True(isBeside || isBelow);
            });
        });
    }

    [Theory, InlineData("toad-fourth", InGameLayout.EnemyInfoFoot), InlineData("horned", 302)]
    public void A_boss_wears_his_crown_below_his_hit_points(string model, float foot)
    {
        using var studio = new FightStudio(isPanelLow: false, scale: 0.1f);
        studio.Enter(1, 17);
        studio.Finish();
        byte[] Sky()
        {
            using var picture = SKBitmap.FromImage(studio.Fight.Paint(studio.Screen.ToPixels(studio.Fight.Area).Size));
            return picture.Bytes[..(picture.RowBytes * (int)(foot * 0.1f))];
        }
        var empty = Sky();
        studio.Fight.Battle.Monster = studio.Fight.Battle.Meet(model);
        studio.Finish();
        Assert.Equal(empty, Sky());
    }

    /// <summary>All of them, while they breathe, flinch and strike.</summary>
    [Theory, InlineData(870), InlineData(2080)]
    public void No_monster_is_cut_off(int height)
    {
        GameContext.Current = TestContext.Create();
        var view = Battle.ViewFor(1440, height);
        var low = Battle.LowFor(1440, height);
        var models = Directory.GetFiles(Path.Combine(TestContext.Content, "art", "monsters"));
        Assert.All(models.AsParallel().SelectMany(file =>
        {
            var figure = Figure.Monster(Path.GetFileNameWithoutExtension(file));
            Pose pose = (it, act, clock, _) => Battle.PoseMonster(it, act, clock);
            var stance = Battle.StanceOf(figure, pose, view);
            return new[] { Act.Idle, Act.Hurt, Act.Swing }.SelectMany(act => Enumerable.Range(0, 12).Select(part =>
            {
                pose(figure, act, Animation.Seconds(act) * part / 12, low);
                var foot = view.Project(figure.At);
                var home = view.Project(figure.At - Vector3.UnitX * stance.Aside);
                var points = figure.Pose().Meshes.SelectMany(piece => piece.Mesh.Vertices.Select(
                    vertex => home + (view.Project(Vector3.Transform(vertex.At, piece.World)) - foot) * stance.Size));
                return (
                    file, act, points.Min(point => point.X), points.Max(point => point.X),
                    points.Min(point => point.Y));
            }));
        }).ToList(), seen =>
        {
            var (_, _, left, right, top) = seen;
            Assert.InRange(left, 0, 1440);
            Assert.InRange(right, 0, 1440);
            Assert.InRange(top, 0, height);
        });
    }

    /// <summary>Monsters that bend far over, and those that are wide from the side.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_blow_of_a_monster_ends_before_the_faces_behind_it(bool isPanelLow)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        studio.Enter(1, 17);
        studio.HireParty();
        studio.Finish();
        var battle = studio.Fight.Battle;
        var faces = battle.Heroes.OfType<Actor>().Where(hero => hero.Home.Z < Battle.MonsterPlace.Z).Select(hero =>
        {
            var (top, chin) = (new Vector3(-.35f, 1.7f, 0), new Vector3(.35f, 1, 0));
            var (from, to) = (studio.Fight.Find(hero.Home + top), studio.Fight.Find(hero.Home + chin));
            return new SKRect(from.X, from.Y, to.X, to.Y);
        }).ToList();
        for (var place = 0; place < battle.Heroes.Count; place++)
            battle.Dismiss(place);
        SKBitmap Look() =>
            SKBitmap.FromImage(studio.Fight.Paint(studio.Screen.ToPixels(studio.Fight.Area).Size));
        using var empty = Look();
        foreach (var model in new[] { "sock-bed", "rocking-horse", "organ", "dragon" })
        {
            var monster = battle.Monster = battle.Meet(model);
            studio.Finish();
            for (var clock = 0f; clock < Blows.AttackSeconds; clock += 0.07f)
            {
                monster.Do(Act.Swing, studio.Fight.Now - clock);
                using var seen = Look();
                Assert.All(faces.Select(studio.Screen.ToPixels), face =>
                {
                    for (var x = face.Left; x < face.Right; x++)
                        for (var y = face.Top; y < face.Bottom; y++)
                            Assert.InRange(seen.GetPixel(x, y).Red - empty.GetPixel(x, y).Red, -9, 9);
                });
            }
        }
    }

    /// <summary>Who aims at somebody small is not always exact.</summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0)]
    [InlineData(false, 200)]
    public void A_press_on_the_sign_over_somebody_asleep_or_next_to_it_wakes_him(bool isPanelLow, int aside)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        var party = studio.HireParty();
        studio.Play(3);
        var woken = new List<EntityId>();
        studio.Fighters.OnWake.Listen(woken.Add);
        var nap = MasterData.AdventurerStatuses.GetAll().First(status => !Recovery.IsNeeded(status.Duration)).Id;
        foreach (var member in party)
        {
            studio.Fighters.ShowStatus(member, nap, isNews: false);
            studio.Play(0.5f);
            var mark = studio.Layout.Fight.All().OfType<StatusMark>().Single();
            var spot = SKRect.Create(mark.Middle + new SKPoint(aside, 0), new(10, 10));
            var finger = studio.Screen.ToPixels(spot).Location;
            foreach (var isDown in new[] { true, false })
                studio.Screen.Point(finger, isDown);
            studio.Fighters.ShowStatus(member, 0, isNews: false);
        }
        Assert.Equal(party, woken);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_is_struck_down_sits_under_a_mark_of_his_own(bool isPanelLow)
    {
        using var studio = new FightStudio(isPanelLow, scale: 0.1f);
        var party = studio.HireParty();
        studio.Play(3); // they have come in, painted or not
        var heroes = studio.Fight.Battle.Heroes.OfType<Actor>().ToList();
        SKPoint Head(Actor hero) => studio.Fight.Find(hero.Home + hero.Shift + new Vector3(0, 1.3f, 0));
        var cures = 0;
        EntityId? asked = null;
        studio.Fighters.OnCure.Listen(_ => cures++);
        studio.Fighters.OnAsk.Listen(id => asked = id);
        for (var i = 0; i < party.Length; i++)
        {
            studio.Fighters.ShowStatus(party[i], 1, isNews: true);
            studio.Play(0.5f);
            Assert.NotNull(heroes[i].OutSince);

            var mark = studio.Layout.Fight.All().OfType<StatusMark>().Single();
            var tip = new SKPoint(mark.Left + mark.Size.Width / 2, mark.Top + mark.Size.Height);
            Assert.Same(heroes[i], heroes.MinBy(hero => SKPoint.Distance(Head(hero), tip)));
            studio.Screen.Tap("Ailing");
            Assert.Equal(i + 1, cures);
            var body = studio.Fight.Find(heroes[i].Home + new Vector3(0, .4f, 0));
            foreach (var isDown in new[] { true, false })
                studio.Screen.Point(new(body.X * 0.1f, body.Y * 0.1f), isDown);
            Assert.Equal(party[i], asked);

            heroes[i].Shift = new(2, 0, 0); // he is carried on
            studio.Play(0.1f);
            Assert.InRange(mark.Left + mark.Size.Width / 2 - Head(heroes[i]).X, -30, 30);
            heroes[i].Shift = default;

            studio.Fighters.ShowStatus(party[i], 0, isNews: false);
            Assert.Null(heroes[i].OutSince);

            // He is well again before the blow has reached him: the boss has fallen.
            studio.Fighters.ShowStatus(party[i], 1, isNews: true);
            studio.Fighters.ShowStatus(party[i], 0, isNews: false);
            studio.Play(0.5f);
            Assert.Null(heroes[i].OutSince);
        }
    }

    [Fact]
    public void A_chest_runs_off_only_while_it_can_be_seen()
    {
        using var studio = new FightStudio(scale: 0.1f);
        var isGone = false;
        studio.Mimics.OnDisappearComplete.Listen(_ => isGone = true);
        studio.Mimics.Enter(EntityId.NewId(), "", "");
        foreach (var (isHidden, seconds, isGoneThen) in new[]
            { (false, 8f, false), (true, 20, false), (false, 14, false), (false, 8, true) })
        {
            studio.Mimics.Wait(isHidden ? MimicPause.Hidden : MimicPause.None);
            studio.Play(seconds);
            Assert.Equal(isGoneThen, isGone);
        }
    }

    /// <param name="before">Seconds of the fight. After 2416 the clock of its motions begins anew.</param>
    [Theory, InlineData(0), InlineData(2376)]
    public void A_chest_leaves_the_room_to_a_great_boss_and_comes_back(float before)
    {
        using var studio = new FightStudio(scale: 0.1f);
        Frames.Current.TimeScale = before / Frames.StepSeconds;
        studio.Play(Frames.StepSeconds);
        Frames.Current.TimeScale = 1;
        var caught = 0;
        studio.Mimics.OnOpenStart.Listen(_ => caught++);
        studio.Mimics.Enter(EntityId.NewId(), "", "");
        foreach (var (pause, seconds, isThere) in new[]
            { (MimicPause.None, 7, true), (MimicPause.GreatBoss, 30, false), (MimicPause.None, 13, true) })
        {
            studio.Mimics.Wait(pause);
            studio.Play(seconds);
            Assert.Equal(isThere, studio.Fight.Battle.Guests.Single().Shift.X < 5);
        }
        studio.Screen.Point(new(118, 64), isNowDown: true);
        Assert.Equal(1, caught);
    }

    /// <summary>A finger is wide, and comes a little late.</summary>
    [Theory]
    [InlineData(1, 1420, false)] // not in the room yet
    [InlineData(8, 1180, true)]
    [InlineData(8, 900, false)]
    [InlineData(23.5f, 1420, true)] // half out of it
    public void A_chest_is_caught_by_every_touch_near_it(float seconds, float x, bool isCaught)
    {
        using var studio = new FightStudio(scale: 0.1f);
        var caught = 0;
        studio.Mimics.OnOpenStart.Listen(_ => caught++);
        studio.Mimics.Enter(EntityId.NewId(), "", "");
        studio.Play(seconds);
        studio.Screen.Point(new(x * 0.1f, 640 * 0.1f), isNowDown: true);
        Assert.Equal(isCaught ? 1 : 0, caught);
    }

    [Fact]
    public void Chests_come_one_after_the_other()
    {
        using var studio = new FightStudio(scale: 0.1f);
        var gone = 0;
        studio.Mimics.OnDisappearComplete.Listen(_ => gone++);
        for (var chest = 0; chest < 2; chest++)
            studio.Mimics.Enter(EntityId.NewId(), "", "");
        foreach (var (seconds, goneThen) in new[] { (24, 0), (2, 1), (22, 1), (3, 2) })
        {
            studio.Play(seconds);
            Assert.Equal(goneThen, gone);
        }
    }

    /// <summary>Chests wait in one place, and the prize of one would lie over the closed lid of the next.</summary>
    [Fact]
    public void The_next_chest_stays_away_until_the_prize_of_the_last_is_gone()
    {
        using var studio = new FightStudio(scale: 0.1f);
        for (var chest = 0; chest < 2; chest++)
            studio.Mimics.Enter(EntityId.NewId(), "", "");
        var next = studio.Fight.Battle.Guests[1];
        var outside = next.Shift.X;
        studio.Play(8);
        studio.Screen.Point(new(118, 64), isNowDown: true);
        studio.Play(2.5f);
        Assert.Equal(outside, next.Shift.X);
        studio.Play(3);
        Assert.True(next.Shift.X < outside);
    }

    [Fact]
    public void The_log_has_a_line_for_each_of_six_fighters_and_the_player()
    {
        using var studio = new FightStudio(isPanelLow: true, scale: 0.1f);
        var everybody = Enumerable.Range(1, 7).Select(id => (uint)id).ToArray();
        PlayerData.UserAdventurer.Update(
            [.. everybody.Select(id => new UserAdventurerData
            {
                Id = id, Adventurer = FightStudio.People[0].AdventurerData,
            })]);
        UserDungeonAdventurerData[] rows =
            [.. everybody.Select(id => new UserDungeonAdventurerData { Id = id, UserAdventurerId = id })];
        PlayerData.UserDungeonAdventurer.Update([.. rows]);
        PlayerData.UserDungeonPartySlots.Update(
        [
            .. rows.Select(row => new UserDungeonPartySlotData { SlotId = (int)row.Id, UserDungeonAdventurer = row }),
        ]);
        var log = new BattleLogUI(studio.Fight, studio.Layout);
        foreach (var id in everybody.Take(6).Reverse().Append(2u)) // all stand as in the party, whoever strikes first
        {
            log.AddOwn("Wick", 10 * id);
            log.Add(id, id);
        }
        Assert.Equal(
            ["20", "1", "2", "3", "4", "5", "6"],
            studio.Layout.All().OfType<LogLine>().Select(line => line.All().OfType<Label>().Last().Text));

        studio.Mimics.Enter(EntityId.NewId(), "", "");
        // The chest waits where they stand, until it makes way for a boss. Nobody strikes meanwhile.
        foreach (var isSeen in new[] { false, true })
        {
            studio.Mimics.Wait(isSeen ? MimicPause.GreatBoss : MimicPause.None);
            studio.Play(6.3f);
            Assert.Equal(isSeen, studio.Layout.All().OfType<LogLine>().First().Parent!.Opacity > 0);
        }

        log.Clear(); // another party, with one friend
        log.Add(7, 9);
        Assert.Equal(2, studio.Layout.All().OfType<LogLine>().Count(line => line.IsVisible));
    }

    /// <summary>Nobody's finger has to do more than stay, and nothing strikes once it has gone.</summary>
    [Fact]
    public void A_finger_that_stays_on_the_fight_strikes_on()
    {
        using var studio = new FightStudio(scale: 0.1f);
        studio.Play(0.1f);
        var blows = 0;
        studio.Taps.OnTap.Listen(_ => blows++);
        void Hold(bool isDown)
        {
            studio.Screen.Point(new(90, 60), isDown);
            studio.Play(1.1f);
        }

        Hold(isDown: true);
        Assert.Equal(6, blows);
        Hold(isDown: false);
        Assert.Equal(6, blows);
    }
}
