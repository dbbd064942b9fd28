using OSTREL.InGame;
using static OSTREL.InGame.InGameBattleRenderRunner;

namespace OSTREL.DEBUG;

/// <summary>What developers do to a run that is being played, and ask about it.</summary>
public static class InGameDebugRunner
{
    /// <summary>Shows members of the watched party in another look, until the party is chosen anew.</summary>
    public static void ChangeModels(IReadOnlyList<ModelChangeInfo> changes) => DebugRunner.Ask(world =>
    {
        foreach (var change in changes)
            if (!ChangeModel(world, change))
                DebugConsole.Tell($"Nobody fights at place {change.Order}.");
    });

    /// <summary>Several entries with a semicolon between them, or what is wrong with them.</summary>
    public static (List<ModelChangeInfo> Changes, string Fault) GetModelChangeInfoList(string text)
    {
        try
        {
            var changes = string.Concat(text.Split('\r', '\n', ' '))
                .Split(';', StringSplitOptions.RemoveEmptyEntries).Select(ModelChangeInfo.Read).ToList();
            Log.Info($"【ModelChange】\n{string.Join('\n', changes)}");
            return (changes, "");
        }
        catch (FormatException fault)
        {
            Log.Error(fault.Message);
            return ([], fault.Message);
        }
    }

    /// <summary>How the watched party looks now.</summary>
    public static List<ModelChangeInfo> GetModels(ReadOnlyWorld world) => world.Entities
        .ToList<CharacterRenderState, ModelChangeInfo>(seen => new(PlaceOf(seen), seen.ModelData, seen.RaceIndex))
        .OrderBy(seen => seen.Order).ToList();

    /// <summary>Compares what an effect comes to here and on the server.</summary>
    public static async Task GetParamFromServer(SkillEffectType type, CancellationToken cancel)
    {
        if ((await ApiList.GetParamFromServer(type, cancel)).Response is DebugAPICheckParamResponse reply)
            DebugConsole.Tell(
                $"EffectType {type}\nServer : {reply.Value}\nClient {EffectTable.TotalOf(RunValues.Now, type)}");
    }

    static bool ChangeModel(World world, ModelChangeInfo change)
    {
        if (!world.Entities.FirstEntity<CharacterRenderState>((_, seen) => PlaceOf(seen) == change.Order)
            .TryGet(out var fighter) || !fighter.Get<CharacterRenderState>().TryGet(out var state))
            return false;
        // Whoever is drawn keeps his look, so somebody else takes over from him.
        fighter.Destroy();
        world.CreateEntity(state with
        {
            ModelData = Dress(state.ModelData, change.ModelData),
            IsAutoAttackAnimTrigger = false,
            IsPartyChange = true,
            RaceIndex = change.RaceIdx > 0 ? change.RaceIdx : state.RaceIndex,
        });
        return true;
    }

    /// <summary>Nobody goes without a body or a weapon: what was not named stays as it is.</summary>
    static CharacterModelData.ModelData Dress(
        CharacterModelData.ModelData now, CharacterModelData.ModelData wish) => wish with
        {
            Race = wish.Race is "" ? now.Race : wish.Race,
            Sex = wish.Sex is "" ? now.Sex : wish.Sex,
            Job = wish.Job is "" ? now.Job : wish.Job,
            HeadId = wish.HeadId > 0 ? wish.HeadId : now.HeadId,
            BodyId = wish.BodyId > 0 ? wish.BodyId : now.BodyId,
            WeaponId = wish.WeaponId > 0 ? wish.WeaponId : now.WeaponId,
        };

    static int PlaceOf(CharacterRenderState fighter) => new PartyPlace(fighter.Order).InParty;
}
