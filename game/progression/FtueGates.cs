namespace Quarnby;

/// <summary>What the first-time guide holds back until its core steps are done.</summary>
[Pending]
public static class FtueGates
{
    public static bool SuppressOilBoom => false;
}
