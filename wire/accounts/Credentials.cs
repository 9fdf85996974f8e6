namespace Quarnby.Wire;

/// <summary>What an account's name and password may be. Names that differ only in case are the same.</summary>
public static class Credentials
{
    public const int ShortestName = 3;
    public const int LongestName = 24;
    public const int ShortestPassword = 8;
    public const int LongestPassword = 128;

    public static bool IsName(string name) => name.Length is >= ShortestName and <= LongestName && name.All(IsNameLetter);

    public static bool IsNameLetter(char letter) => char.IsLetterOrDigit(letter) || letter is '_' or '-';

    public static bool IsPassword(string password) => password.Length is >= ShortestPassword and <= LongestPassword;
}
