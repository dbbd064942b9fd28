namespace OSTREL.InGame;

/// <summary>The window that compares all kinds of shards. It comes by itself with a newcomer's first one.</summary>
public sealed partial class InGameInventoryItemRunner
{
    const string KnowsShards = "SHARDS_KNOWN";

    record struct ShardGuideState : IState;

    /// <summary>The player asks which shard does what.</summary>
    public readonly record struct OpenShardGuideMessage : IMessage;

    /// <param name="IsTurn">Nothing else asks for the player's eyes now.</param>
    readonly record struct FirstShardMessage(bool IsTurn) : IMessage;

    Updater ShardUpdater() => Updater.Batch(
        Updater.Init(_ => Command.Batch(
            ShardGuide(), Dispatch.OnChanged(IsFirstShard, (_, _, _) => new FirstShardMessage(IsTurn: false)))),
        Updater.CaseOf<FirstShardMessage>(OnFirstShard),
        Updater.CaseOf<OpenShardGuideMessage>((world, _) => OpenShardGuide(world)));

    /// <summary>While he is being taught, eight kinds of anything would be too many.</summary>
    static bool IsFirstShard(ReadOnlyWorld world) =>
        ItemsOf(world).Any(item => MasterData.Item.TryGetData(item.ItemId, out var kind) && IsShard(kind))
        && !IsTown(world) && TutorialRunner.TutorialProgressState.Of(world).IsCompleted
        && DebutRunner.IsNewcomer(world) && !Preferences.HasKey(KnowsShards);

    static Command OnFirstShard(World world, FirstShardMessage message) =>
        !IsFirstShard(world.AsReadOnly()) ? Command.None
        : message.IsTurn ? OpenShardGuide(world)
        : ReadingRunner.WhenQuiet(KnowsShards, Dispatch.Just(_ => new FirstShardMessage(IsTurn: true)));

    static Command OpenShardGuide(World world)
    {
        Preferences.SetInt(KnowsShards, 1);
        return PopupRunner.Open(world, "SHARDS_TITLE", new ShardGuideState());
    }

    Command ShardGuide() => PopupRunner.SpawnContent<ShardGuideState, ShardGuideUI>(
        popups, () => new(), (_, entity, world, view) =>
        {
            var id = entity.Id;
            ItemData[] kinds = [.. MasterData.Item.Where(IsShard).OrderBy(kind => kind.Rarity)];
            view.Show([.. kinds.Select(kind => LookOf(kind, Find(world, kind.Id)))]);
            return Command.Batch(
                Render.OnEvent(view.OnKind, (_, _) => popups.Close(id, PopUpUI.CloseType.OK)),
                Dispatch.OnEvent(view.OnKind, (place, now) =>
                    new OnClickSlotItemMessage(Find(now, kinds[place].Id) ?? new() { ItemId = kinds[place].Id })));
        });

    static ShardGuideUI.Kind LookOf(ItemData kind, UserItemData? owned) => new(
        kind.IconName, kind.Rarity, owned is null ? "" : SlotLooks.CountOf(owned), Localizer.GetString(kind.Name),
        Localizer.GetString(kind.Text), [.. ShardPlace.For(kind.Id).Select(pupil => pupil.Hero.Adventurer!)],
        Localizer.GetStringFormat("SHARDS_FROM", Localizer.GetString($"RARITY_{ShardPlace.LeastRarity(kind.Id)}")));
}
