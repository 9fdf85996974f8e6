namespace Quarnby;

/// <summary>"$1,500", with the digits grouped as in the game's language.</summary>
public static class Dollars
{
    public static string Of(long amount) => $"${amount:N0}";
}
