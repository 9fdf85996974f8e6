namespace Quarnby;

[Pending]
public static class CasinoHudMode
{
    public static bool IsApplied => false;
}
