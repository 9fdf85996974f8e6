namespace Quarnby;

/// <summary>
/// The orders to which this device has delivered and that haven't paid yet, with the actor numbers it had then. A player who comes
/// back to a room has a new number, and an order that somebody made up has none of them.
/// </summary>
internal static class OwnContributions
{
    /// <param name="Companions">The user ids of the others in the party, of whom one may complete the order while this player is away.</param>
    public sealed record Contribution(string InstanceId, int Actor, string[] Companions);

    private const string PrefsKey = "po_own";

    /// <summary>Those of orders that were never finished fall out in time.</summary>
    private const int MostKept = 12;

    public static IEnumerable<Contribution> All =>
        Prefs
            .GetText(PrefsKey)
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.Split(' '))
            .Select(static parts => new Contribution(Uri.UnescapeDataString(parts[1]), int.Parse(parts[0]), parts[2..]));

    public static bool Has(string instanceId, int actor) => All.Any(one => one.InstanceId == instanceId && one.Actor == actor);

    public static void Add(Contribution contribution)
    {
        if (!Has(contribution.InstanceId, contribution.Actor))
            Store(All.Append(contribution).TakeLast(MostKept));
    }

    /// <summary>Who joins later may be the one to complete the order.</summary>
    public static void AddCompanions(string partyId, IEnumerable<string> users) =>
        Store(All.Select(one => IsOf(partyId, one) ? one with { Companions = [.. one.Companions.Union(users)] } : one));

    public static void RemoveOrder(string instanceId) => Store(All.Where(one => one.InstanceId != instanceId));

    public static void RemoveParty(string partyId) => Store(All.Where(one => !IsOf(partyId, one)));

    private static bool IsOf(string partyId, Contribution one) => one.InstanceId.StartsWith($"{partyId}:", StringComparison.Ordinal);

    private static void Store(IEnumerable<Contribution> all)
    {
        Prefs.SetText(
            PrefsKey,
            string.Join(
                '\n',
                all.Select(static one => string.Join(' ', [$"{one.Actor}", Uri.EscapeDataString(one.InstanceId), .. one.Companions]))
            )
        );
        Prefs.Flush();
    }
}
