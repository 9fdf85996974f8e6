using System.Runtime.CompilerServices;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The window of all tests that draw. On a machine that can't, they are skipped.</summary>
internal static class Offscreen
{
    public static GameWindow Open(int width, int height)
    {
        try
        {
            return GameWindow.OpenOffscreen(width, height);
        }
        catch (NoGraphicsException reason)
        {
            Assert.Skip(reason.Message);
            throw;
        }
    }

    [ModuleInitializer]
    internal static void ServeStages() => Stage.OpenWindow = Open;
}
