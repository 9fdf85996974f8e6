namespace Quarnby;

/// <summary>How tyres grip, sound and smoke on each kind of ground.</summary>
public sealed record Veltra_GroundMaterials
{
    /// <summary>A wheel's <see cref="Veltra_WheelCollider.groundIndex"/> counts these; the first is the usual ground.</summary>
    public GroundMaterialFrictions[] frictions = [];
    public TerrainFrictions[] terrainFrictions = [];

    public static Veltra_GroundMaterials? Instance => Resources.Load<Veltra_GroundMaterials>("Veltra_GroundMaterials");

    /// <summary>The entry for what a tyre stands on; the first when none fits.</summary>
    public int IndexOf(WheelHit hit)
    {
        if (IndexOf(hit.Collider.Surface) is >= 0 and var found)
            return found;
        if (hit.Collider is not TerrainCollider terrain)
            return 0;
        var kind = terrain.KindAt(hit.Point);
        foreach (var entry in terrainFrictions)
            if (entry.splatmapIndexes.Contains(kind))
                return Math.Max(0, IndexOf(entry.groundMaterial));
        return 0;
    }

    private int IndexOf(PhysicsSurface? surface)
    {
        for (var i = 0; i < frictions.Length; i++)
            if (frictions[i].groundMaterial == surface)
                return i;
        return -1;
    }

    public sealed record GroundMaterialFrictions
    {
        public PhysicsSurface? groundMaterial;
        public float forwardStiffness = 1,
            sidewaysStiffness = 1;

        /// <summary>From this slip on the tyre skids.</summary>
        public float slip = 0.25f;
        public float damp = 1;

        /// <summary>Of the skidding sound.</summary>
        public float volume = 1;
        public SoundClip? groundSound;

        /// <summary>Templates with a <see cref="Veltra_WheelSlipParticles"/> and with <see cref="Veltra_Skidmarks"/>.</summary>
        public Node? groundParticles,
            skidmark;
    }

    /// <summary>Kinds of a terrain's cells that count as one ground.</summary>
    public sealed record TerrainFrictions
    {
        public PhysicsSurface? groundMaterial;
        public int[] splatmapIndexes = [];
    }
}
