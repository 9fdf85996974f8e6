namespace Quarnby.Engine;

/// <summary>What the player's quality settings drive. Each takes effect with the next frame.</summary>
public static class GraphicsSettings
{
    /// <summary>A processor that does a graphics card's work can't fill every pixel thirty times a second.</summary>
    private const float SoftwareScale = 0.75f;

    private static float? s_renderScale;

    static GraphicsSettings() => Reset();

    /// <summary>Share of the window's width and height at which the world is drawn; the interface is always sharp.</summary>
    public static float RenderScale
    {
        get => s_renderScale ?? (Gpu.IsSoftware ? SoftwareScale : 1);
        set => s_renderScale = value;
    }

    /// <summary>Metres from the camera to the last shadow; 0 switches shadows off.</summary>
    public static float ShadowDistance { get; set; }

    /// <summary>Width of the shadow maps in pixels.</summary>
    public static int ShadowSize { get; set; }

    /// <summary>Above 1 finer models stay longer, below 1 coarser ones come sooner.</summary>
    public static float DetailBias { get; set; }

    /// <summary>The farthest that any camera sees, in metres.</summary>
    public static float FarPlane { get; internal set; }

    /// <summary>Metres up to which figures and what lies on the <see cref="DrawDistanceLayers"/> are drawn.</summary>
    public static float DrawDistance { get; set; }

    /// <summary>Bits of layers.</summary>
    public static int DrawDistanceLayers { get; set; }

    /// <summary>Ambient occlusion, bloom and smooth edges.</summary>
    public static bool PostProcessing { get; set; }

    /// <summary>The glow around what is bright; only with <see cref="PostProcessing"/>.</summary>
    public static bool Bloom { get; set; }

    /// <summary>The darker corners of the picture.</summary>
    public static bool Vignette { get; set; }

    /// <summary>The hour's tints of shadows and highlights.</summary>
    public static bool WhiteBalance { get; set; }

    /// <summary>Off clears the air of all haze and fog.</summary>
    public static bool Fog { get; set; }

    /// <summary>Lies over the haze of the hour; none as a rule.</summary>
    public static LinearFog? LinearFog { get; set; }

    /// <summary>Below a <see cref="RenderScale"/> of 1 the world's pixels become squares instead of blending.</summary>
    public static bool BlockyUpscaling { get; set; }

    /// <summary>Frames a second; 0 = as many as there are.</summary>
    public static int TargetRate { get; set; }

    /// <summary>Frames change with the display's picture, and so all last equally long.</summary>
    public static bool VerticalSync { get; set; }

    /// <summary>False in a game without a window: nobody then needs meshes.</summary>
    public static bool CanDraw => GameWindow.IsOpen;

    /// <summary>The processor draws, for want of a graphics card.</summary>
    public static bool IsSoftware => CanDraw && Gpu.IsSoftware;

    /// <summary>Name of the graphics device; empty without a window.</summary>
    public static string DeviceName => CanDraw ? Gpu.GL.GetStringS(Silk.NET.OpenGL.StringName.Renderer) : "";

    /// <summary>Seconds from one frame that the player sees to the next when nothing holds them up.</summary>
    public static double FrameLength =>
        VerticalSync || TargetRate <= 0
            ? RefreshesPerFrame(Screen.RefreshRate) / Screen.RefreshRate
            : 1.0 / Math.Min(TargetRate, Screen.RefreshRate);

    /// <summary>
    /// How many of a display's pictures a frame lasts with <see cref="VerticalSync"/>: as many as the target rate allows. 60 become 72
    /// at 144 Hz, and 82 at 165 Hz.
    /// </summary>
    public static int RefreshesPerFrame(float refreshRate)
    {
        // A display may run a little below its round number.
        const float tolerance = 0.05f;
        return TargetRate <= 0 ? 1 : Math.Max(1, (int)((refreshRate / TargetRate) + tolerance));
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        s_renderScale = null;
        ShadowDistance = 230;
        ShadowSize = 2048;
        DetailBias = 1;
        FarPlane = 4000;
        PostProcessing = true;
        TargetRate = 60;
        VerticalSync = true;
        DrawDistance = float.PositiveInfinity;
        DrawDistanceLayers = 0;
        Bloom = Vignette = WhiteBalance = Fog = true;
        (LinearFog, BlockyUpscaling) = (null, false);
    }
}
