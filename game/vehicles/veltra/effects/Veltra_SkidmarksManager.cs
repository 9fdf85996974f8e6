namespace Quarnby;

/// <summary>The marks of all tyres: one <see cref="Veltra_Skidmarks"/> for each kind of ground.</summary>
public sealed class Veltra_SkidmarksManager : Veltra_Singleton<Veltra_SkidmarksManager>
{
    /// <summary>In the order of <see cref="Veltra_GroundMaterials.frictions"/>.</summary>
    public Veltra_Skidmarks?[] skidmarks { get; private set; } = [];

    protected override void Created() =>
        skidmarks = Array.ConvertAll(Veltra_RuntimeSettings.VeltraGroundMaterialsInstance?.frictions ?? [], MarksOn);

    /// <summary>Goes on from a section on the same ground, or begins a strip at −1. Answers the section to go on from.</summary>
    public int AddSkidMark(Vector3 pos, Vector3 normal, float intensity, float width, int lastIndex, int groundIndex) =>
        skidmarks.ElementAtOrDefault(groundIndex)?.AddSkidMark(pos, normal, intensity, width, lastIndex) ?? -1;

    public void CleanSkidmarks()
    {
        foreach (var marks in skidmarks)
            marks?.Clean();
    }

    public void CleanSkidmarks(int groundIndex) => skidmarks.ElementAtOrDefault(groundIndex)?.Clean();

    private Veltra_Skidmarks? MarksOn(Veltra_GroundMaterials.GroundMaterialFrictions ground)
    {
        var marks = ground.skidmark?.Copy(Node, Vector3.Zero, Quaternion.Identity);
        marks?.Name += $"_{ground.groundMaterial?.Name}";
        return marks?.Get<Veltra_Skidmarks>();
    }
}
