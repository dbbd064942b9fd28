/*
 * Holds one CharacterRenderState entity for each fighter on the screen; the spawner pairs it with
 * a Fighter, and Bind turns its changes into calls on the views. Messages only create, change or
 * destroy these entities, apart from OnRaised, which speaks to a view directly. InGameBattleRender
 * counts the arrivals: OnCreateCharacterRenders names those who come, and Bind or Despawn reports
 * each of them.
 */
namespace OSTREL.InGame;

/// <summary>Shows the party that the player watches, and tells when all of it stands in the room.</summary>
public sealed partial class InGameBattleRenderRunner(ICharacterViews views, InGameBattleRender render) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.BattleRender;

    /// <summary>
    /// The views know a fighter by his entity, the battle by his character id. A wake is therefore
    /// translated here, and becomes id 0 if the entity has gone meanwhile.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Spawner<CharacterRenderState>.Spawn(new Fighters(views, render), Bind)),
        Updater.FromCommand(Dispatch.OnEvent(views.OnCure, _ => new AdventurerRecoveryRunner.ClickAllStatusMsg())),
        Updater.FromCommand(Dispatch.OnEvent(views.OnWake, (id, world) => new InGameBattleRunner.WakeMessage(
            world.Entities.Get<CharacterRenderState>(id).Unwrap(seen => seen.Id, 0u)))),
        Updater.CaseOf<CreateCharacterRenderMessage>(OnCreateCharacterRender),
        Updater.CaseOf<CreateCharacterRendersMessage>(OnCreateCharacterRenders),
        Updater.CaseOf<CharacterRenderUpdateMessage>(OnCharacterRenderUpdate),
        Updater.CaseOf<DestroyCharacterRenderMessage>(OnDestroyCharacterRender),
        Updater.CaseOf<InGameCharacterRunner.AutoAttackMessage>(OnAutoAttack),
        Updater.CaseOf<InGamePartyRunner.RaisedMessage>(OnRaised));

    /// <summary>By now the player may watch another party, or he has come with the whole party.</summary>
    static Command OnCreateCharacterRender(World world, CreateCharacterRenderMessage message)
    {
        var look = message.Character;
        var watched = Run.Of(world).Battle.SelectPartyEntityId;
        // Both are looked up now and not when the message was sent. A fighter of another party is
        // dropped, and one who is already seen gets no second view.
        if (InGamePartyRunner.SlotWith(world, look.Order).Get<InGamePartyRunner.SlotState>().TryGet(out var slot)
            && slot.PartyEntityId == watched && !IsSeen(world, look.Id))
            Show(world, look, isPartyChange: false, message.IsNew);
        return Command.None;
    }

    Command OnCreateCharacterRenders(World world, CreateCharacterRendersMessage message)
    {
        // Only those who are newly shown are waited for. Whoever already stands here will not
        // report again, and would hold up the wait forever.
        var coming = new List<EntityId>();
        foreach (var look in message.CharaRenderDataMap)
            if (!IsSeen(world, look.Id))
                coming.Add(Show(world, look, message.IsChangeParty, isNew: false));
        // A mere exchange of fighters within the party leaves the running count as it is.
        if (message is { IsFirst: false, IsChangeParty: false })
            return Command.None;
        // The count must begin before a view reports: a report that came earlier would be lost,
        // and its fighter would be expected forever. With an empty list the party counts as
        // complete at once.
        render.StartLastCharacterSpawnedCheck(coming);
        return message.IsChangeParty
            ? Dispatch.FromLoopTask(async cancel =>
            {
                await Frames.Current.WaitUntil(render.GetLastCharacterSpawned, cancel);
                return new ChangePartySpawnedMessage();
            })
            : Command.None;
    }

    static Command OnCharacterRenderUpdate(World world, CharacterRenderUpdateMessage message)
    {
        // Those who leave go first, and the newcomers follow with a message of their own. IsFirst
        // is false there, so only a change of party starts a new count.
        Remove(world, message.DestroyCharacterIds);
        return Command.Batch(
            Dispatch.Just(_ => new CreateCharacterRendersMessage(
                IsFirst: false, message.CharaRenderDataMap, message.IsChangeParty)),
            Dispatch.Just(_ => new InGameCharacterRunner.SwapedCharacterMessage(message.UserDungeonPartySlots)));
    }

    static Command OnDestroyCharacterRender(World world, DestroyCharacterRenderMessage message)
    {
        Remove(world, message.CharacterIds);
        // It is the ids in the message that count, not the fighters found: the answer also goes
        // out if none of them was on the screen.
        return message.CharacterIds.Count == 0
            ? Command.None
            : Dispatch.Just(_ => new InGameCharacterRunner.CharaAndRenderCharaDestroyedMessage(message.IsPrestigeKill));
    }

    static Command OnAutoAttack(World world, InGameCharacterRunner.AutoAttackMessage message)
    {
        // This only lowers weapons. A raised one comes down if its fighter is among the attackers
        // and stays up otherwise; one that is down stays down.
        world.Entities.ForEach<CharacterRenderState>((ref fighter) =>
            fighter.IsAutoAttackAnimTrigger &= !message.AttackCharacterIds.Contains(fighter.Id));
        return Command.None;
    }

    /// <summary>
    /// If nobody on the screen has this slot, nothing grows.
    /// </summary>
    Command OnRaised(World world, InGamePartyRunner.RaisedMessage message) =>
        world.Entities.FirstEntity<CharacterRenderState>((_, fighter) => fighter.Order == message.SlotOrder)
            .Unwrap(fighter => Render.Just(_ => views.Grow(fighter.Id)), Command.None);

    /// <summary>
    /// Compares character ids, not entity ids, for each showing makes a new entity.
    /// </summary>
    static bool IsSeen(World world, uint id) => world.Entities.Any<CharacterRenderState>(seen => seen.Id == id);

    /// <summary>
    /// The status is read at creation, so that a fighter who is already suffering is shown that way
    /// from the start.
    /// </summary>
    static EntityId Show(World world, Look look, bool isPartyChange, bool isNew) =>
        world.CreateEntity(new CharacterRenderState(
            look.ModelData, look.Id, look.RaceIndex, look.Order, IsAutoAttackAnimTrigger: false,
            InGameBattleRunner.SufferingOf(world, look.Id), isPartyChange, isNew));

    static void Remove(World world, List<uint> ids) =>
        world.Entities.ForEachEntity<CharacterRenderState>((entity, ref fighter) =>
        {
            if (ids.Contains(fighter.Id))
                entity.Destroy();
        });

    /// <summary>
    /// The state passed in is a snapshot from the beginning; later changes arrive through the three
    /// watchers. On the first call for the status there is no value before: status 0 shows nothing,
    /// and status 5 is news unless the fighter came with a change of party. Going from 5 to 0 later
    /// is passed on as well, but never as news.
    /// </summary>
    Command Bind(CharacterRenderState state, ReadOnlyEntity entity, ReadOnlyWorld _, Fighter fighter)
    {
        var id = fighter.Id = entity.Id;
        return Command.Batch(
            Command.FromTask(async _ =>
            {
                await Showing.OrWithout(() => views.Enter(
                    id, new PartyPlace(state.Order).InParty, state.ModelData, state.IsNew));
                // This must stay behind the await, or the party would count as complete while a
                // view is still entering.
                render.CheckLastCharacterEntityId(id);
            }),
            Render.WithEntity<CharacterRenderState>(id).OnChanged(
                (now, _) => now.IsAutoAttackAnimTrigger,
                (isAttacking, _, _) =>
                {
                    // Only the change to raised starts the attack, so the weapon must come down
                    // before the same fighter can strike again.
                    if (isAttacking)
                        views.Attack(id);
                }),
            Render.WithEntity<CharacterRenderState>(id).OnChanged(
                (now, _) => now.StateId,
                (status, before, _) =>
                {
                    // What a fighter brings along from the last party has long been told.
                    if (status != 0 || before.WithDefault(0) != 0)
                        views.ShowStatus(
                            id, status, isNews: status != 0 && (before != Maybe<uint>.Nothing || !state.IsPartyChange));
                }),
            Render.WithEntity<CharacterRenderState>(id).OnChanged(
                (now, world) => now.StateId == 0 ? 0 : InGameBattleRunner.SecondsOfDaze(world, now.Id),
                (seconds, _, _) =>
                {
                    // A fighter without a status has 0 seconds, and then no rest is shown.
                    if (seconds > 0)
                        views.ShowRest(id, seconds);
                }));
    }

    sealed class Fighter
    {
        /// <summary>
        /// Bind fills this in; Despawn has no other way to know whose view must leave.
        /// </summary>
        public EntityId Id = EntityId.None;
    }

    sealed class Fighters(ICharacterViews views, InGameBattleRender render) : ISpawnable<Fighter>
    {
        public Fighter Spawn(ReadOnlyWorld world) => new();

        public void Despawn(Fighter instance)
        {
            views.Leave(instance.Id);
            // Whoever is removed while still entering must not hold up the others. A second report
            // for the same fighter changes nothing, as removing an absent id from the set has no
            // effect.
            render.CheckLastCharacterEntityId(instance.Id);
        }
    }
}
