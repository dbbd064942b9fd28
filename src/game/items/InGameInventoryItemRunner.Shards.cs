namespace OSTREL.InGame;

/// <summary>The window that compares all kinds of shards. Each of them leads to it.</summary>
public sealed partial class InGameInventoryItemRunner
{
    record struct ShardGuideState : IState;

    /// <summary>The player asks which shard does what.</summary>
    public readonly record struct OpenShardGuideMessage : IMessage;

    Updater ShardUpdater() => Updater.Batch(
        Updater.Init(_ => ShardGuide()),
        Updater.CaseOf<OpenShardGuideMessage>(
            (world, _) => PopupRunner.Open(world, "SHARDS_TITLE", new ShardGuideState())));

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
