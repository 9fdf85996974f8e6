using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>Left to itself, the X library ends the program at every error that the display reports, and when the player signs out.</summary>
internal static unsafe class XDisplay
{
    [StructLayout(LayoutKind.Sequential)]
    private struct Refusal
    {
        public int Kind;
        public nint Display;
        public nuint Subject,
            Request;
        public byte Error,
            Major,
            Minor;
    }

    public static void Watch()
    {
        SetErrorHandler(&GoOn);
        SetLossHandler(&Save);
    }

    /// <summary>What the error spoils fails by itself: without a driver for the graphics card, that is the start.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int GoOn(nint display, Refusal* refusal)
    {
        Log.Warning($"[Window] The display refuses request {refusal->Major}.{refusal->Minor}: error {refusal->Error}");
        return 0;
    }

    /// <summary>The program ends on return.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Save(nint display)
    {
        GameLoop.End();
        return 0;
    }

    [DllImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static extern nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, Refusal*, int> handler);

    [DllImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static extern nint SetLossHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
