using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Quarnby;

/// <summary>A party's id, such as "P12-K7QM", names the actor who made it.</summary>
public static class PartyIds
{
    private const int SuffixLength = 4;
    private const int HighestCreator = 1_000_000;

    public static string Make(int creator)
    {
        const string letters = PrivateRoomSession.Alphabet;
        return $"P{creator}-{string.Concat(Enumerable.Range(0, SuffixLength).Select(static _ => letters[Chance.Range(0, letters.Length)]))}";
    }

    /// <summary>The id goes into the key of the party's order, and the server closes a link that sends too long a key.</summary>
    public static bool CanBeJoined([NotNullWhen(true)] string? partyId) =>
        partyId is not (null or "" or PartyManager.DebugPartyId)
        && PartyOrderManager.RoomPropPrefix.Length + partyId.Length <= Wire.Limits.PropertyKeyLength;

    /// <summary>0 for an id of another shape.</summary>
    public static int CreatorOf(string partyId) =>
        partyId.StartsWith('P')
        && partyId.IndexOf('-') is >= 2 and var dash
        && int.TryParse(partyId.AsSpan(1..dash), NumberStyles.None, CultureInfo.InvariantCulture, out var creator)
        && creator <= HighestCreator
            ? creator
            : 0;
}
