namespace Quarnby.Content;

/// <summary>The intro's view of the pump, a view of the row for each class, and the close one of the character screen.</summary>
internal static class MenuCameras
{
    private const float FieldOfView = 28,
        SharpUntil = 9.8f,
        StepAside = 0.03f;

    /// <summary>Right of the row's middle, so that all four stand left of the panel.</summary>
    private static readonly Vector3 Eye = new(0.9f, 1.3f, -8.1f),
        Aim = new(0.9f, 1.16f, 0);

    /// <summary>Beside the row, so that the flight from there passes through nobody.</summary>
    private static readonly Vector3 IntroEye = new(-4.2f, 0.9f, 2),
        IntroAim = new(-3.3f, 5.4f, 21);

    public static void AddTo(Scene scene, CharacterSelectUI ui, UIFadeIn screen)
    {
        var main = scene.Add("MainCamera");
        main.Tag = "MainCamera";
        main.Add<SoundListener>();
        var camera = main.Add<Camera>(static c => (c.SharpUntil, c.Near) = (SharpUntil, 0.3f));
        var brain = main.Add<CameraBrain>();

        var rig = scene.Add("Cameras");
        ui.podiumClickDetector = rig.Add<PodiumClickDetector>(d => (d.podiumCamera, d.characterSelectUI) = (camera, ui));
        ui.cameraDirector = rig.Add<MenuCameraDirector>(director =>
        {
            director.characterCameras = [.. ui.characterPodiums.Select(podium => RowView(rig, podium))];
            director.introCamera = MenuIntro.IsDue ? View(rig, "Intro", IntroEye, IntroAim, 38) : null;
            director.startDelay = 0.6f;
        });
        var orbit = rig.Add<MenuCameraOrbit>(o => SetUp(o, ui));
        View(rig, "CloseUp", Eye, Aim, FieldOfView).Add<CharacterCloseUp>(c => (c.screen, c.orbit) = (ui, orbit));
        MenuIntro.AddTo(scene, ui.cameraDirector, brain, screen);
    }

    private static void SetUp(MenuCameraOrbit orbit, CharacterSelectUI ui)
    {
        (orbit.cameraDirector, orbit.podiumClickDetector) = (ui.cameraDirector, ui.podiumClickDetector);
        orbit.orbitPivots = [.. ui.characterPodiums.Select(static podium => podium.Node)];
        (orbit.minYawDegrees, orbit.maxYawDegrees) = (-30, 30);
        (orbit.minPitchDegrees, orbit.maxPitchDegrees) = (-5, 15);
    }

    private static VirtualCamera RowView(Node rig, CharacterPodium podium)
    {
        var aside = new Vector3(podium.Node.Position.X * StepAside, 0, 0);
        return View(rig, "View of " + podium.Node.Name, Eye + aside, Aim + aside, FieldOfView);
    }

    private static VirtualCamera View(Node rig, string name, Vector3 eye, Vector3 aim, float fieldOfView)
    {
        var node = new Node(name, rig) { Position = eye };
        node.LookAt(aim);
        node.Add<KeepsViewWidth>();
        return node.Add<VirtualCamera>(view => (view.FieldOfView, view.Priority) = (fieldOfView, 0));
    }
}
