/*
 * Shows a toast naming the used item; the use succeeds even without an item or a toast panel.
 */
namespace Quarnby;

public sealed class ItemUseEffect_Toast : ItemUseEffect
{
    public string messageLocKey = "inv_used_generic";
    public string fallbackMessage = "Использовано: {0}";

    public override bool Apply(ItemData? item)
    {
        if (item is not null)
            HudHintToastUI.Instance?.Show(Loc.GetOr(messageLocKey, fallbackMessage, item.DisplayName));
        return true;
    }
}
