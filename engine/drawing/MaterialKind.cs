namespace Quarnby.Engine;

/// <summary>How a surface is drawn, in the order of the passes.</summary>
public enum MaterialKind
{
    /// <summary>Everything solid: colour, gloss, glow, sway and paint come from the vertices.</summary>
    Standard,

    /// <summary>
    /// As <see cref="Standard"/>, for bodies that suffer: "_DentPosRadius" and "_DentDirDepth" (16 each, "_DentCount" in use) push it
    /// in, "_VehicleScratch" and "_VehicleDirt" wear it, "_VehiclePaintColor" and "_VehiclePaintBlend" paint it.
    /// </summary>
    Body,

    /// <summary>
    /// The land: blends its vertex colours and adds gravel, soil and wheel tracks near the camera. Surface: gloss = how stony,
    /// paint = how much it is driven on, glow = paved: smooth and even.
    /// </summary>
    Ground,

    /// <summary>The sea. Vertex alpha: 1 deep, 0 at the shore, where foam shows.</summary>
    Water,

    /// <summary>
    /// Leaves of grass: seen from both sides and lit by corner. The colour at the roots is the paint of an instance or, with a picture
    /// "_Ground", its colour at the instance; "_GroundArea" is x and z of its first pixel and the metres to the next.
    /// </summary>
    Grass,

    /// <summary>Grass cut out of a picture; shaders/blades.glsl lists its values. It throws no shadow.</summary>
    TextureGrass,

    /// <summary>Panes that one sees through; vertex alpha counts as occlusion, "_Opacity" says how solid they are, "_BlurIntensity" adds to it.</summary>
    Glass,

    /// <summary>Its colour as it is, without light, with "_Opacity" and "_BaseColor". <see cref="Stripes"/> may run over it.</summary>
    Unlit,

    /// <summary>Smoke, dust and spray: soft discs that face the camera.</summary>
    Particle,

    /// <summary>
    /// Discs of light that are added to the picture. For a single flare "_Color", "_Intensity", "_WorldSize" in metres,
    /// "_MinScreenSize" as a share of the picture's height and "_Pull", metres toward the camera.
    /// </summary>
    Halo,
}
