/*
 * Builds the strip that shows how full the warehouse is and how much oil, wood, stone and metal it
 * holds. Strip puts the ResourceInventoryHudUI on the row itself and then fills its fields. Slot
 * appends one icon with its amount to the row and returns the pair, so the order of the Slot calls
 * is the order on the screen.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The stock on the HUD, below the row of buttons beside the map.</summary>
internal static class ResourceStripLayout
{
    private const float Top = 100;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Row Strip()
    {
        var strip = Row(14).Padded(new(14, 0)).Height(44).OnGlass().At(Anchor.TopLeft, HudLayout.BesideMinimap, Top).Named("ResourceStrip");
        strip.Add<TakesMinimapsPlace>();
        strip.Add<HudNewcomer>(static part => part.id = FtueNeedHints.HudStock);
        var ui = strip.Add<ResourceInventoryHudUI>();
        ui.capacityText = Text("", 16, weight: FontWeight.SemiBold);
        var fill = Column(2, ui.capacityText, Bar(6, Theme.Good, out ui.fillBar, Theme.BarTrackOverWorld)).MinWidth(68);
        strip.Holding(Row(8, Icon("warehouse", 22), fill), Picture(1, 24, Theme.Line));
        // Crude's own colour is too dark for the glass.
        ui.oilSlot = Slot(strip, "drop", Theme.Text2OverWorld);
        ui.woodSlot = Slot(strip, "wood", Economy.ColorOf(ResourceType.Wood));
        ui.stoneSlot = Slot(strip, "stone", Economy.ColorOf(ResourceType.Stone));
        ui.metalSlot = Slot(strip, "metal", Economy.ColorOf(ResourceType.Metal));
        return strip;
    }

    private static ResourceHudSlot Slot(Row strip, string icon, Color color)
    {
        // The root set below is the small row around both parts, so that icon and amount can be
        // shown or hidden together.
        var slot = new ResourceHudSlot { icon = Icon(icon, 20, color), amountText = Amount("0", 18) };
        slot.root = Row(6, slot.icon, slot.amountText).Node;
        strip.Holding(slot.root.Rect);
        return slot;
    }
}
