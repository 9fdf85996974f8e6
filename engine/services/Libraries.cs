using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Quarnby.Engine;

/// <summary>What the game can't do without, and would miss only in the middle of its frames.</summary>
internal static partial class Libraries
{
    private static readonly string[] Own = ["SDL3", "libSkiaSharp", "libHarfBuzzSharp"];

    /// <summary>Linux brings one of them. Without, .NET ends the whole process when it is first asked for a signature.</summary>
    private static readonly string[] Signing = ["libssl.so.3", "libssl.so.1.1"];

    public static void Require()
    {
        foreach (var name in Own)
            try
            {
                NativeLibrary.Load(name, typeof(Libraries).Assembly, null);
            }
            catch (DllNotFoundException failure) when (SystemVersion().Match(failure.Message) is { Success: true } needed)
            {
                throw new UnfitSystemException(needed.Value);
            }
        if (OperatingSystem.IsLinux() && !Array.Exists(Signing, static name => NativeLibrary.TryLoad(name, out _)))
            throw new UnfitSystemException("libssl");
    }

    /// <summary>A library that was built for a newer Linux names what it expects there.</summary>
    [GeneratedRegex(@"GLIBC_[\d.]+")]
    private static partial Regex SystemVersion();
}
