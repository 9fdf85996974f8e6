namespace Quarnby;

/// <summary>The pets bought in the store on this device.</summary>
[Pending]
public static class PetLedger
{
    public static void AppendTo(List<string> target) { }
}
