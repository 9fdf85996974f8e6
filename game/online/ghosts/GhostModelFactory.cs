namespace Quarnby;

/// <summary>
/// Makes ghosts: copies of the game's own models that are seen and do nothing else. Each kind is stripped once, into a
/// template outside any scene, so that nothing of the real thing ever runs.
/// </summary>
public static partial class GhostModelFactory
{
    public const string CharacterTemplateKey = "__local_character__",
        BarrelTemplateKey = "__barrel__",
        CanisterTemplateKey = "canister";

    private static readonly Dictionary<string, Node> Templates = [];

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Templates.Clear();

    /// <summary>It has no figure until its <see cref="GhostCharacterRig"/> is given a skin.</summary>
    public static Node? CreateCharacterGhost(Node? parent) => SpawnFromTemplate(CharacterTemplate(), parent);

    public static Node? CreateVehicleGhost(string? modelId, Node? parent) => SpawnFromTemplate(VehicleTemplate(modelId), parent);

    public static Node? CreateTrailerGhost(string? trailerId, Node? parent) => SpawnFromTemplate(TrailerTemplate(trailerId), parent);

    public static Node? CreatePackGhost(ResourceType type, Node? parent) => SpawnFromTemplate(PackTemplate(type), parent);

    public static Node? CreateBarrelGhost(Node? parent) => CreatePackGhost(ResourceType.Oil, parent);

    public static Node? CreateCanisterGhost(Node? parent) =>
        SpawnFromTemplate(GetOrBuild(CanisterTemplateKey, Resources.Load<Node>("Cargo/Canister")), parent);

    public static Node? CreateToolGhost(Model? source, Node? parent)
    {
        if (source is null)
            return null;
        var tool = new Node(source.Name);
        tool.Add<ModelRenderer>().Model = source;
        return SpawnFromTemplate(GetOrBuild("tool_" + source.Name, tool), parent);
    }

    public static Node? CreatePropGhost(string? key, Node? source, Node? parent) =>
        string.IsNullOrEmpty(key) ? null : SpawnFromTemplate(GetOrBuild("prop_" + key, source), parent);

    public static void PrewarmCharacterTemplate() => CharacterTemplate();

    public static bool PrewarmVehicleTemplate(string? modelId) => Prewarm(VehicleTemplate(modelId));

    public static bool PrewarmTrailerTemplate(string? trailerId) => Prewarm(TrailerTemplate(trailerId));

    public static bool PrewarmPackTemplate(ResourceType type) => Prewarm(PackTemplate(type));

    /// <summary>The box around all that is drawn below the node, shown or not.</summary>
    public static bool TryGetMeshWorldBounds(Node root, out Bounds bounds)
    {
        bounds = Bounds.None;
        foreach (var part in root.GetAllInChildren<ModelRenderer>(evenInactive: true))
            if (part.Model is not null)
                bounds = bounds.With(part.WorldBounds);
        return !bounds.IsEmpty;
    }

    /// <summary>Leaves of a skin's copy its bones, sockets and mesh.</summary>
    public static void StripSkinInstance(Node copy) => StripToVisual(copy, static _ => false);

    private static Node? CharacterTemplate()
    {
        if (Templates.TryGetValue(CharacterTemplateKey, out var known))
            return known;
        if (LocalPlayerRig.PlayerTransform is not { } player)
            return Missing("Игрок (тег 'Player') не найден — шаблон персонажа не построен.");
        // All that is left of a player without skin, cargo and controls is what poses the figure.
        var character = new Node("GhostTemplate_" + CharacterTemplateKey);
        var animator = character.Add<Animator>(static animator =>
        {
            animator.Controller = Resources.Load<AnimatorController>("Animators/People");
            (animator.MeasuresSpeed, animator.GroundLayers) = (false, GhostGround.GroundMask);
        });
        character.Add<DriverIKController>().drivingController = player.Get<DriverIKController>()?.drivingController;
        character.Add<CarryGrip>();
        character.Add<GhostCharacterRig>().animator = animator;
        return Store(CharacterTemplateKey, character, player);
    }

    private static Node? VehicleTemplate(string? modelId)
    {
        if (string.IsNullOrEmpty(modelId))
            return null;
        if (GarageManager.Instance is not { } garage)
            return Missing("GarageManager.Instance == null — призрак машины недоступен.");
        return GetOrBuild("veh_" + modelId, garage.FindVehicleData(modelId)?.vehiclePrefab, BuildVehicleTemplate)
            ?? Missing($"There is no model of the vehicle '{RemoteAvatarView.Sanitize(modelId)}'.");
    }

    private static Node? TrailerTemplate(string? trailerId)
    {
        if (string.IsNullOrEmpty(trailerId))
            return null;
        if (TrailerManager.Instance is not { } trailers)
            return Missing("TrailerManager.Instance == null — призрак прицепа недоступен.");
        return GetOrBuild("trl_" + trailerId, trailers.GetTrailerData(trailerId)?.trailerPrefab, BuildTrailerTemplate)
            ?? Missing($"There is no model of the trailer '{RemoteAvatarView.Sanitize(trailerId)}'.");
    }

    private static Node? PackTemplate(ResourceType type) =>
        type == ResourceType.Oil
            ? GetOrBuild(BarrelTemplateKey, Resources.Load<Node>("Cargo/Barrel"))
            : GetOrBuild($"pack_{(int)type}", CargoPackCatalog.Instance.GetPrefab(type));

    /// <param name="build">Turns a copy of the source into the ghost; without it the copy is only stripped.</param>
    private static Node? GetOrBuild(string key, Node? source, Action<string, Node>? build = null)
    {
        if (Templates.TryGetValue(key, out var known))
            return known;
        if (source is null)
            return null;
        var copy = source.CopyAsTemplate("GhostTemplate_" + key);
        copy.SetLocalPlace(Vector3.Zero, Quaternion.Identity);
        if (build is null)
            StripToVisual(copy, static _ => false);
        else
            build(key, copy);
        return Store(key, copy, source);
    }

    private static Node Store(string key, Node template, Node source)
    {
        var kind = template.Get<GhostTrailerRig>() is null ? "Шаблон" : "Шаблон прицепа";
        Log.Info($"[GhostModelFactory] {kind} '{key}' построен из '{source.Name}'.");
        return Templates[key] = template;
    }

    private static Node? Missing(string why)
    {
        Log.Warning("[GhostModelFactory] " + why);
        return null;
    }

    /// <summary>The meshes are made beside the game, or the picture would stand still when such a ghost first comes into sight.</summary>
    private static bool Prewarm(Node? template)
    {
        if (template is not null && GraphicsSettings.CanDraw)
        {
            var models = template.GetAllInChildren<ModelRenderer>(evenInactive: true).ConvertAll(static part => part.Model);
            _ = Task.Run(() => models.ForEach(static model => _ = model?.Levels));
        }
        return template is not null;
    }

    private static Node? SpawnFromTemplate(Node? template, Node? parent)
    {
        var ghost = template?.Copy(parent);
        ghost?.IsActive = true;
        return ghost;
    }

    /// <summary>Takes away all but what draws models and what is asked for. No search by tag finds what is left.</summary>
    private static void StripToVisual(Node root, Predicate<Component> keeps)
    {
        root.Tag = "";
        foreach (var component in root.Components)
            if (component is not ModelRenderer && !keeps(component))
                component.Destroy();
        foreach (var child in root.Children)
            StripToVisual(child, keeps);
    }
}
