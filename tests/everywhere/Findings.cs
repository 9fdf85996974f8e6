namespace Quarnby.Tests;

internal static class Findings
{
    /// <summary>Fails with all that was found at once, each in full, and with what to do about it.</summary>
    public static void None(IEnumerable<object> found, string whatToDo)
    {
        // The word "error" is on every line, so that each survives in a filtered log.
        var lines = found.Select(static f => $"  error: {f}").Distinct().Order().ToList();
        if (lines.Count > 0)
            Assert.Fail($"To mend this error: {whatToDo}\n{string.Join("\n", lines)}");
    }
}
