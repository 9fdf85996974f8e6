/*
 * Lets one tester exercise party features alone, by adding fake members and driving a party order
 * through accepting, contributing, completing and cancelling. The two row builders tie labels to
 * the actions below, and the rows show the state of either PartyManager or PartyOrderManager.
 * Actions get their manager through Found and then log DebugStatus or a fixed text. An order needs
 * a party first, real or fake, and the step that contributes units needs a fake member in it.
 */
namespace Quarnby;

// A party of made-up members, and its orders.
public sealed partial class DebugManager
{
    /// <summary>
    /// Texts handed to Found for the case where a manager is missing. NoPartyManagers serves the
    /// one action that needs both managers, so it doesn't tell which of them is absent.
    /// </summary>
    private const string NoParties = "PartyManager не найден",
        NoPartyOrders = "PartyOrderManager не найден",
        NoPartyManagers = "Менеджеры пати не найдены";

    /// <summary>
    /// The strings given to DebugPartyAddFake are character ids, passed on unchanged to
    /// PartyManager, so they must match the ids known there.
    /// </summary>
    private DebugCommand[] PartyCommands() =>
        [
            new(
                "+фейк Работник",
                () => DebugPartyAddFake("worker"),
                "Фейковый участник класса Работник (ауры считаются как у живых)",
                GetPartyStatus
            ),
            new("+фейк Инженер", () => DebugPartyAddFake("engineer"), "Фейковый участник класса Инженер", GetPartyStatus),
            new("+фейк Бизнесмен", () => DebugPartyAddFake("businessman"), "Фейковый участник класса Бизнесмен", GetPartyStatus),
            new("+фейк Шейх", () => DebugPartyAddFake("sheikh"), "Фейковый участник класса Шейх", GetPartyStatus),
            new("Убрать фейков", DebugPartyClearFakes, "Снимает фейковую пати (настоящую не трогает)", GetPartyStatus),
            new("Покинуть пати", DebugPartyLeave, "PartyManager.Leave()", GetPartyStatus),
            new("Открыть панель", PartyPanelUI.Toggle, "PartyPanelUI.Toggle()", GetPartyStatus),
            new("Множители аур", DebugPartyLogAuras, "Печатает CharacterBonusManager.GetMult по всем типам бонусов", GetPartyStatus),
        ];

    private DebugCommand[] PartyOrderCommands() =>
        [
            new("Артель: взять заказ", DebugOrderAccept, "Первый заказ первого NPC артели в сцене (нужна пати или фейки)", GetOrderStatus),
            new(
                "Артель: +10 от фейка",
                DebugOrderFakeUnits,
                "Зачесть 10 юнитов первого требования от первого фейкового участника",
                GetOrderStatus
            ),
            new("Артель: завершить", DebugOrderComplete, "Закрыть все требования своим вкладом и выдать награду", GetOrderStatus),
            new("Артель: отменить", DebugOrderCancel, "PartyOrderManager.Cancel()", GetOrderStatus),
            new(
                "Артель: сбросить лимиты",
                DebugOrderResetLimits,
                "Снимает кулдауны NPC артели и дневной лимит заказов (настройки устройства)",
                GetOrderStatus
            ),
        ];

    private void DebugPartyAddFake(string characterId)
    {
        if (!Found(PartyManager.Instance, out var party, "PartyManager не найден (создаётся MultiplayerConnector в DovaZera)"))
            return;
        party.DebugAddFake(characterId);
        Log($"Фейк {characterId}: {party.DebugStatus()}");
    }

    private void DebugPartyClearFakes()
    {
        if (!Found(PartyManager.Instance, out var party, NoParties))
            return;
        party.DebugClearFakes();
        Log("Фейки убраны");
    }

    private void DebugPartyLeave()
    {
        if (!Found(PartyManager.Instance, out var party, NoParties))
            return;
        party.Leave();
        Log("Leave(): " + party.DebugStatus());
    }

    /// <summary>
    /// Compares two multipliers for each bonus type, the total and the player's own, and lists a
    /// type when either differs from 1. A total of 1.00 with an own value of 1.15 is therefore
    /// still listed.
    /// </summary>
    private void DebugPartyLogAuras()
    {
        var lines = "";
        foreach (var type in Enum.GetValues<CharacterBonusType>())
        {
            var (all, own) = (CharacterBonusManager.GetMult(type), CharacterBonusManager.GetOwnMult(type));
            if (Differs(all) || Differs(own))
                lines += $"{type}: ×{all:0.00} (свой ×{own:0.00})\n";
        }
        // An empty string means that no type passed the test, so a fixed line is logged in place
        // of a blank one.
        Log(lines.Length > 0 ? lines : "Все множители = 1");

        // Floats that come from multiplication may miss 1 by a hair, hence a tolerance and not an
        // exact comparison. 1.00005 counts as 1, while 1.004 is listed although two decimals print
        // it as 1.00.
        static bool Differs(float multiplier) => Math.Abs(multiplier - 1) >= 0.0001f;
    }

    private void DebugOrderAccept()
    {
        if (!Found(PartyOrderManager.Instance, out var orders, NoPartyOrders))
            return;
        if (orders.DebugAcceptFirst(out var why))
            Log("Заказ взят: " + orders.DebugStatus());
        else
            LogError(why ?? "не удалось");
    }

    private void DebugOrderFakeUnits()
    {
        // Both managers are needed: the party supplies the member, the orders take the units. The
        // second lookup runs only if the first succeeds, and past this check both variables are
        // set.
        if (
            !Found(PartyManager.Instance, out var party, NoPartyManagers)
            || !Found(PartyOrderManager.Instance, out var orders, NoPartyManagers)
        )
            return;
        // FirstOrDefault gives a default value when no member is fake. Testing isFake again in the
        // pattern rejects that value and also binds the member found to a name.
        if (party.Members.FirstOrDefault(static member => member.isFake) is not { isFake: true } fake)
        {
            LogError("Нет фейковых участников — добавь через «+фейк …»");
            return;
        }
        // The units are credited under the fake's own actor number and nick, so they count as that
        // member's contribution and not the player's.
        orders.DebugAddUnits(fake.actorNumber, fake.nick, 10);
        Log($"+10 от {fake.nick}: {orders.DebugStatus()}");
    }

    private void DebugOrderComplete()
    {
        if (!Found(PartyOrderManager.Instance, out var orders, NoPartyOrders))
            return;
        orders.DebugComplete();
        Log("Завершение: " + orders.DebugStatus());
    }

    private void DebugOrderCancel()
    {
        // Cancel reports success as a bool. False has two possible causes, no order or not being
        // the leader, and the text names both because the result can't tell them apart.
        if (Found(PartyOrderManager.Instance, out var orders, NoPartyOrders))
            Log(orders.Cancel() ? "Заказ отменён" : "Отменять нечего или вы не лидер");
    }

    private void DebugOrderResetLimits()
    {
        if (!Found(PartyOrderManager.Instance, out var orders, NoPartyOrders))
            return;
        orders.DebugResetLimits();
        Log("Лимиты артели сброшены: " + orders.DebugStatus());
    }

    private static string GetPartyStatus() => PartyManager.Instance?.DebugStatus() ?? "PartyManager нет";

    private static string GetOrderStatus() => PartyOrderManager.Instance?.DebugStatus() ?? "PartyOrderManager нет";
}
