namespace Quarnby;

/// <summary>Copies of the vehicles' settings that may change while playing.</summary>
public static class Veltra_RuntimeSettings
{
    private static Veltra_Settings? s_settings;
    private static Veltra_GroundMaterials? s_groundMaterials;

    public static Veltra_Settings? VeltraSettingsInstance => s_settings ??= Veltra_Settings.Instance is { } stored ? stored with { } : null;
    public static Veltra_GroundMaterials? VeltraGroundMaterialsInstance =>
        s_groundMaterials ??= Veltra_GroundMaterials.Instance is { } stored ? stored with { } : null;

    /// <summary>Goes back to the stored settings.</summary>
    [AtStart(StartStage.Earliest)]
    public static void Clear() => (s_settings, s_groundMaterials) = (null, null);
}
