/*
 * Puts a tool's description together from up to four sentences. Of asks Wear, Grease, Fuel and
 * Better in turn; the last three answer null when they have nothing to say, and those gaps are
 * dropped before joining. The text is a snapshot of tool and stock, so the window has to ask again
 * when either changes. A tool that the player lacks gets a single text by kind from OfMissing.
 */
namespace Quarnby;

/// <summary>What the bag tells of a tool: wear, repair, fuel, and what would be better.</summary>
internal static class ToolDescription
{
    public static string OfMissing(HarvestToolKind kind) =>
        kind == HarvestToolKind.Pickaxe
            ? Loc.GetOr("inv_tool_missing_pickaxe", "Кирки пока нет. Её выдаёт каменотёс или рудокоп вместе с лицензией на добычу.")
            : Loc.GetOr("inv_tool_missing_axe", "Топора пока нет. Его выдаёт лесник вместе с лицензией на вырубку.");

    /// <param name="lockText">Why the next tier can't be made yet.</param>
    public static string Of(ToolManager tools, ToolManager.ToolInstance tool, ToolDef? next, string? lockText)
    {
        string?[] sentences = [Wear(tool), Grease(tools.GetRepairPlan(tool)), Fuel(tools, tool), Better(next, lockText)];
        // OfType leaves out the nulls, which would otherwise put double spaces into the text.
        return string.Join(' ', sentences.OfType<string>());
    }

    private static string Wear(ToolManager.ToolInstance tool)
    {
        // A broken tool gets only the warning; what it does and how it wears is left out.
        if (tool.IsBroken)
            return Loc.GetOr("inv_tool_desc_broken", "Сломан: работа идёт вдвое медленнее, пока не почините.");
        var work =
            tool.def.kind == HarvestToolKind.Pickaxe
                ? Loc.GetOr("inv_tool_desc_pickaxe", "Добывает камень и руду: 1 прочности за добычу.")
                : Loc.GetOr("inv_tool_desc_axe", "Рубит деревья: 1 прочности за дерево.");
        return work + " " + Loc.GetOr("inv_tool_desc_wear", "На нуле работа идёт вдвое медленнее.");
    }

    /// <summary>
    /// Speaks up only if a repair is needed and would cost money; a sound tool or a repair by
    /// grease gives null.
    /// </summary>
    private static string? Grease(ToolManager.RepairPlan plan) =>
        plan is { Needed: true, ByGrease: false }
            ? Loc.GetOr("inv_tool_desc_no_grease", "Смазки на складе нет — починка за деньги. Смазка с минизавода (линия «Химия») дешевле.")
            : null;

    private static string? Fuel(ToolManager tools, ToolManager.ToolInstance tool)
    {
        if (!tool.def.UsesFuel)
            return null;
        var (fuel, stock) = (ResourceWarehouse.NameOf(tool.def.fuel), ToolManager.FuelInWarehouse(tool.def));
        // Fuel already in the tool counts as well: with 0 in stock and 3 in the tool the usual
        // sentence appears, with a stock of 0.
        return stock > 0 || tool.fuel > 0
            ? Loc.GetOr(
                "inv_tool_desc_fuel",
                "Топливо — {0} со склада: 1 единицы хватает на {1} раз. На складе: {2}.",
                fuel,
                tools.ChopsPerFuel,
                stock
            )
            : Loc.GetOr("inv_tool_desc_no_fuel", "Нет топлива ({0}) на складе — работает как стальной.", fuel);
    }

    private static string? Better(ToolDef? next, string? lockText)
    {
        if (next is null)
            return null;
        var (title, forge) = (ToolCatalog.Title(next), MiniFactoryLineUtil.LocalizedName(MiniFactoryLine.Forge));
        // A null or empty lock text counts as no lock. A given one is followed by a full stop from
        // the format, so it should not bring its own.
        return string.IsNullOrEmpty(lockText)
            ? Loc.GetOr("inv_tool_desc_next", "Лучше — {0}: куётся на минизаводе, линия «{1}».", title, forge)
            : Loc.GetOr("inv_tool_desc_next_locked", "Лучше — {0}. {1}.", title, lockText);
    }
}
