/*
 * Stacks a picture, a text of up to four lines and a button; the owner fills them through SetInfo
 * and listens to OnClickGetMimic, as a press changes nothing in here.
 */
namespace OSTREL.InGame;

/// <summary>What a mimic carries, and the button to take it.</summary>
public sealed class MimicUI : Column
{
    readonly ItemPicture picture = new(size: 300) { Self = Align.Center };
    readonly Label describe = new("", TextStyle.Strong.Medium)
    {
        TextAlign = Align.Center, Lines = 4,
    };
    readonly Button get = new(Localizer.GetString("INGAME_MimicUI_GET"));

    public MimicUI() => (Gap, Children) = (40, [picture, describe, get]);

    public Listenable<Unit> OnClickGetMimic => get.ToListenable();

    public void SetInfo(string text, string icon) => (describe.Text, picture.Icon) = (text, icon);
}
