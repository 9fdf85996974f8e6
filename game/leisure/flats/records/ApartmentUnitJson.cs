namespace Quarnby;

/// <summary>An owned unit as the server keeps it.</summary>
public sealed class ApartmentUnitJson
{
    public string o = ""; // the owner's user id
    public string n = ""; // his nickname
    public string co = ""; // his company
    public int lg = -1; // its logo
    public long ts; // owned since
    public long seen; // last published
    public int p; // 1: bought in the store
    public int cf; // comfort
    public int g; // 1: the owner is a guest
}
