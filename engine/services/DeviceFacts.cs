using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using SDL;

namespace Quarnby.Engine;

/// <summary>What is known of this copy of the game and of the machine. The graphics device is <see cref="GraphicsSettings.DeviceName"/>.</summary>
public static class DeviceFacts
{
    private const string IdKey = "device_id";

    /// <summary>Of the game, as in "1.0.0".</summary>
    public static string Version { get; } = typeof(DeviceFacts).Assembly.GetName().Version!.ToString(3);

    /// <summary>Set by the app in debug builds, or by a test. Tools for developers exist only then.</summary>
    public static bool IsDevelopment { get; set; }

    public static string SystemName => RuntimeInformation.OSDescription;

    /// <summary>Kind and cores of the processor. Never the computer's name, which is often its owner's.</summary>
    public static string Model => $"{RuntimeInformation.OSArchitecture}, {Environment.ProcessorCount} cores";

    public static int MemoryMb => SDL3.SDL_GetSystemRAM();

    /// <summary>Its charge in percent, and whether it is plugged in; none where there is no battery.</summary>
    public static unsafe (int Percent, bool IsCharging)? Battery
    {
        get
        {
            int seconds,
                percent;
            var state = SDL3.SDL_GetPowerInfo(&seconds, &percent);
            return percent < 0 ? null : (percent, state is SDL_PowerState.SDL_POWERSTATE_CHARGING or SDL_PowerState.SDL_POWERSTATE_CHARGED);
        }
    }

    /// <summary>Random, made once and kept in the preferences. It is no secret.</summary>
    public static string Id
    {
        get
        {
            if (!Prefs.Has(IdKey))
            {
                Prefs.SetText(IdKey, Convert.ToHexStringLower(SecureRandom.Bytes(16)));
                Prefs.Flush();
            }
            return Prefs.GetText(IdKey);
        }
    }
}
