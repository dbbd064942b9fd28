namespace OSTREL.InGame;

/// <summary>Whoever waits at the gate does not belong to the guild yet, but the player may want to know him.</summary>
public sealed partial class AdventurerDetailRunner
{
    public record struct GuestState(AdventurerData Born, string Name) : IState;

    public readonly record struct OpenGuestMsg(int Place) : IMessage;

    static Command OnOpenGuest(World world, OpenGuestMsg message)
    {
        if (NextGuest.For(message.Place) is not { } guest)
            return Command.None;
        if (guest.Resident is { } resident)
            return OnOpen(world, new(resident.Id, AdventurerDetailUI.OpenType.Edit, ForceDisableEffectBadge: false));
        return PopupRunner.Open(world, "INGAME_AdventurerDetailUI_TITLE", new GuestState(guest.Born, guest.Name));
    }

    Command RenderGuest() => PopupRunner.SpawnContent<GuestState, AdventurerDetailUI>(
        ui, () => new(), (state, _, world, view) =>
        {
            UserAdventurerData guest = new() { Adventurer = state.Born, Name = state.Name, ProficiencyNum = 1 };
            var sheet = new AdventurerDetailState(0, AdventurerDetailUI.OpenType.Edit, false, UpdateUI: 0);
            // Nothing can be done for him before he has come in.
            view.Show(LookOf(world, sheet, guest) with
            {
                HasMoreFacts = false, Help = null, Ways = null, HasShardGuide = false,
            });
            return Dispatch.OnEvent(view.SkillDetailButtonEvent, (skill, _) => Explain(skill, guest));
        });
}
