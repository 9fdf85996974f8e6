/*
 * Draws grass that is a picture on a quad, with materials kept in a static table for all terrains.
 * The key of a material hashes its look and the terrain's wind, and its count goes up with each
 * layer that acquires it. BuildTextureGrassPrototype acquires one, registers a quad with it and
 * notes the entry for the release. When the wind changes, UpdateGrassWindIfChanged moves a
 * material to its new key if this layer alone holds it, and otherwise restarts the registerer. The
 * last release takes the material out of the table.
 */
namespace Quarnby;

// Texture grass: a quad with a picture. Layers and terrains that look and wave alike share one material.
public sealed partial class TerrainKelvaneRegisterer
{
    private const float grassWindSpeedScale = 0.05f,
        grassWaveSizeScale = 0.4f,
        grassWindStrengthScale = 6;

    private static readonly Dictionary<long, GrassMaterialEntry> s_grassMaterials = [];
    private static Mesh? s_grassQuad,
        s_grassQuadBillboard;

    /// <summary>An entry for each layer, so one may be here twice.</summary>
    private readonly List<GrassMaterialEntry> _acquiredGrassEntries = [];
    /// <summary>
    /// Null until the first check and after a release, so that the next check compares the keys
    /// again.
    /// </summary>
    private (float Speed, float Amount, float Strength, Color Tint)? _lastWaving;

    private (float Speed, float Amount, float Strength, Color Tint) Waving =>
        (_terrainData.WavingSpeed, _terrainData.WavingAmount, _terrainData.WavingStrength, _terrainData.WavingTint);

    /// <summary>
    /// Answers −1 when the layer can't be drawn: without a picture in silence, without the setting
    /// or the shader with an error.
    /// </summary>
    private int BuildTextureGrassPrototype(DetailPrototype proto)
    {
        if (proto.Picture is not { } picture)
            return -1;
        if (!Config.allowTextureGrass)
        {
            Log.Error(
                $"TerrainKelvaneRegisterer: detail layer '{picture.Name}' uses texture grass, but 'Allow Texture Grass' is off in the KelvaneIR config. Enable it to render texture-mode grass through Kelvane."
            );
            return -1;
        }
        if (Config.TextureGrassShader is not { } shader)
        {
            Log.Error("TerrainKelvaneRegisterer: Hidden/KelvaneIR/TerrainTextureGrass shader not found, cannot render texture grass.");
            return -1;
        }
        var entry = AcquireGrassMaterial(proto, shader);
        var geometry = PrototypeData.WithLevels(1);
        geometry.SetLevel(0, new(GetGrassQuad(IsBillboard(proto)), [entry.material], ShadowMode.Off));
        geometry.LodReferenceSize = 1;
        var index = RegisterRenderSignature(new() { asset = geometry, layer = Node.Layer });
        if (index < 0)
        {
            // The entry isn't in the list of acquired ones yet, so ReleaseGrassEntries wouldn't
            // give this use back.
            ReleaseGrassEntry(entry);
            return -1;
        }
        entry.protoIndices.Add(index);
        _acquiredGrassEntries.Add(entry);
        return index;
    }

    private static bool IsBillboard(DetailPrototype proto) => proto.RenderMode == DetailRenderMode.GrassBillboard;

    /// <summary>The billboard has two corners that no triangle uses, so that its box holds it whichever way it is turned.</summary>
    private static Mesh GetGrassQuad(bool billboard)
    {
        // The four corners lie at z = 0; the two extra points stretch the box to ±0.5 in z, as far
        // as it reaches in x.
        return billboard
            ? s_grassQuadBillboard ??= Quad("KelvaneGrassQuadBillboard", new(0, 0.5f, -0.5f), new(0, 0.5f, 0.5f))
            : s_grassQuad ??= Quad("KelvaneGrassQuad");

        static Mesh Quad(string name, params Vector3[] unused)
        {
            Vector3[] corners = [new(-0.5f, 0, 0), new(0.5f, 0, 0), new(-0.5f, 1, 0), new(0.5f, 1, 0), .. unused];
            // Wound so that the edges 0→2 and 0→1 give (0, 1, 0) × (1, 0, 0) = (0, 0, −1), the way
            // the normals point.
            return new(
                name,
                Array.ConvertAll(corners, static corner => new Vertex(corner, -Vector3.UnitZ, Color.White)),
                [0, 2, 1, 2, 3, 1]
            );
        }
    }

    /// <summary>
    /// Takes in what NewGrassMaterial reads from the layer. A property added there has to be added
    /// here too, or layers that look different would share a material.
    /// </summary>
    private static long ComputeGrassBaseKey(DetailPrototype proto, Material shader)
    {
        var key = new Hash64();
        key.Add(KelvaneHelpers.IdentityHash(proto.Picture));
        key.Add(proto.HealthyColor);
        key.Add(proto.DryColor);
        key.Add(proto.NoiseSpread);
        key.Add(IsBillboard(proto));
        key.Add(KelvaneHelpers.IdentityHash(shader));
        return key.ToHashCode();
    }

    /// <summary>
    /// The wind is hashed on top of the base key, so an entry can get a new key later without its
    /// prototype at hand.
    /// </summary>
    private long ComposeGrassKey(long baseKey)
    {
        var key = new Hash64();
        key.Add(baseKey);
        key.Add(Waving);
        return key.ToHashCode();
    }

    private GrassMaterialEntry AcquireGrassMaterial(DetailPrototype proto, Material shader)
    {
        var baseKey = ComputeGrassBaseKey(proto, shader);
        var key = ComposeGrassKey(baseKey);
        if (!s_grassMaterials.TryGetValue(key, out var entry))
            s_grassMaterials[key] = entry = new(NewGrassMaterial(proto, shader), baseKey, key);
        entry.refCount++;
        return entry;
    }

    /// <summary>
    /// The picture can't be null here, as BuildTextureGrassPrototype has turned such layers away.
    /// </summary>
    private Material NewGrassMaterial(DetailPrototype proto, Material shader)
    {
        var material = shader.Copy($"KelvaneGrass_{proto.Picture!.Name}");
        material.SetPicture("_MainTex", proto.Picture);
        material.Values.Set("_HealthyColor", proto.HealthyColor);
        material.Values.Set("_DryColor", proto.DryColor);
        material.Values.Set("_NoiseSpread", proto.NoiseSpread);
        material.Values.Set("_Cutoff", 0.5f);
        material.Values.Set("_GrassInvHeight", 1);
        material.Values.Set("_BILLBOARD", IsBillboard(proto) ? 1 : 0);
        ApplyWindToMaterial(material);
        return material;
    }

    private void ApplyWindToMaterial(Material mat)
    {
        mat.Values.Set("_WindSpeed", Waving.Strength * grassWindSpeedScale);
        mat.Values.Set("_WaveSize", Waving.Speed * grassWaveSizeScale);
        mat.Values.Set("_WindStrength", Waving.Amount * grassWindStrengthScale);
        mat.Values.Set("_WavingTint", Waving.Tint);
    }

    /// <summary>True when the registerer had to begin anew, for a material that others share can't follow this terrain's wind.</summary>
    private bool UpdateGrassWindIfChanged()
    {
        if (_acquiredGrassEntries.Count == 0 || _lastWaving == Waving)
            return false;
        _lastWaving = Waving;
        var needsRebuild = false;
        foreach (var entry in _acquiredGrassEntries)
        {
            var key = ComposeGrassKey(entry.baseKey);
            if (key == entry.key)
                continue;
            // A material can follow the wind in place when one layer holds it and the new key is
            // free. With a count of 2, or when another entry already has the key, the layers must
            // acquire theirs anew. TryAdd is asked last, so a shared entry isn't put under a
            // second key.
            if (entry.refCount > 1 || !s_grassMaterials.TryAdd(key, entry))
            {
                needsRebuild = true;
                continue;
            }
            s_grassMaterials.Remove(entry.key);
            entry.key = key;
            ApplyWindToMaterial(entry.material);
        }
        // Waits until the loop is over, for a restart that reaches ReleaseGrassEntries clears the
        // list being walked.
        if (needsRebuild)
            Refresh();
        return needsRebuild;
    }

    private void ReleaseGrassEntries()
    {
        _acquiredGrassEntries.ForEach(ReleaseGrassEntry);
        _acquiredGrassEntries.Clear();
        _lastWaving = null;
    }

    private void ReleaseGrassEntry(GrassMaterialEntry entry)
    {
        if (--entry.refCount > 0)
            return;
        s_grassMaterials.Remove(entry.key);
        // An index may by now stand for another prototype, so it is removed only if it still shows
        // this material and nothing uses it.
        foreach (var index in entry.protoIndices)
            if (KelvaneSystem?.GetPrototype(index)?.materials?[0] == entry.material && KelvaneSystem.GetPrototypeRefCount(index) == 0)
                KelvaneSystem.RemovePrototype(index);
        // The quads go with the last material; GetGrassQuad makes them again when they are next
        // asked for.
        if (s_grassMaterials.Count == 0)
            s_grassQuad = s_grassQuadBillboard = null;
    }
}
