namespace Quarnby.Wire;

public static partial class Limits
{
    public const int PlayerNameLength = 40;
    public const int ScoreMetadataLength = 512;
    public const int ScoresPerPage = 100;
    public const int DeviceTextLength = 1024 * 1024;

    /// <summary>PostgreSQL keeps no text with a zero in it.</summary>
    internal static bool IsStorable(string text, int longest) => text.Length <= longest && !text.Contains('\0');
}
