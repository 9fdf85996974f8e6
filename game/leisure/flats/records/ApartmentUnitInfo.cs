/*
 * Turns the server's terse unit record into named fields, and a missing or ownerless record into a
 * free unit, so that callers need not test for null.
 */
namespace Quarnby;

/// <summary>What this game last heard of a unit. The texts are their owner's word: clean them before showing.</summary>
public sealed class ApartmentUnitInfo(int unit)
{
    private static readonly ApartmentUnitJson Nobody = new();

    public readonly int unit = unit;
    public string ownerUid = "";
    public string nick = "";
    public string company = "";
    public int logoIndex = -1;
    public long purchasedUnix;
    public long seenUnix;
    public bool paidWithIap;
    public bool isGuest;
    public int comfort;

    public bool IsFree => ownerUid.Length == 0;

    public bool IsOwnedBy(string? uid) => !IsFree && ownerUid == uid;

    public void Clear() => Apply(null);

    public void Apply(ApartmentUnitJson? json)
    {
        // A record without an owner is dropped whole: one with o empty but cf at 5 leaves comfort
        // at 0 and logoIndex at -1, as null does.
        var record = json is { o.Length: > 0 } ? json : Nobody;
        ownerUid = record.o;
        nick = record.n;
        company = record.co;
        logoIndex = record.lg;
        purchasedUnix = record.ts;
        seenUnix = record.seen;
        paidWithIap = record.p == 1;
        isGuest = record.g == 1;
        comfort = record.cf;
    }
}
