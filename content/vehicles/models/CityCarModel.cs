/*
 * Builds the painted cars, van and small bus from a few measures. Each static field gives the
 * private constructor a length, a cabin hull and side windows; the constructor derives the body
 * hull and axle positions, and the Vehicle property turns the instance into a VehicleModel. Build
 * draws the mesh, passing one ModelKit on to Windows, Sides, Face and Back. Lamps, solids, seat
 * and mesh are measured from the same fields, so a changed measure moves them together.
 */
namespace Quarnby.Content;

/// <summary>The ordinary vehicles of the town's traffic. All take paint.</summary>
public sealed class CityCarModel
{
    /// <summary>
    /// Profile points are (z, height) and run from rear to front. The order matters: the first two
    /// points of the cabin's Top are read as the rear slope and the last two as the windscreen.
    /// </summary>
    public static readonly VehicleModel Hatchback = new CityCarModel(
        "car-hatchback",
        "#C8452F",
        length: 3.95f,
        new()
        {
            Top = [(-2, 0.8f), (-1.75f, 1.3f), (-1.5f, 1.44f), (0, 1.46f), (0.2f, 1.4f), (1.08f, 0.8f)],
            Bottom = [(-2, 0.7f)],
            Plan = [(-2, 0.78f), (1.08f, 0.8f)],
            Lean = [(0.9f, 0), (1.46f, 0.15f)],
            Bevel = 0.05f,
        },
        [(-1.5f, -0.62f), (-0.54f, 0.72f)]
    ).Vehicle;

    /// <summary>
    /// The cabin begins at -1.68 but the body at -2.25; the stretch of body between them forms the
    /// boot.
    /// </summary>
    public static readonly VehicleModel Saloon = new CityCarModel(
        "car-saloon",
        "#F2EEE4",
        length: 4.5f,
        new()
        {
            Top = [(-1.68f, 0.8f), (-0.85f, 1.36f), (-0.7f, 1.4f), (0, 1.42f), (0.16f, 1.37f), (1.08f, 0.8f)],
            Bottom = [(-1.68f, 0.7f)],
            Plan = [(-1.68f, 0.78f), (1.08f, 0.8f)],
            Lean = [(0.9f, 0), (1.42f, 0.16f)],
            Bevel = 0.05f,
        },
        [(-1.15f, -0.4f), (-0.32f, 0.72f)]
    ).Vehicle;

    public static readonly VehicleModel Estate = new CityCarModel(
        "car-estate",
        "#3D6E9E",
        length: 4.6f,
        new()
        {
            Top = [(-2.25f, 0.8f), (-2.02f, 1.36f), (-1.85f, 1.44f), (0, 1.46f), (0.16f, 1.4f), (1.08f, 0.8f)],
            Bottom = [(-2.25f, 0.7f)],
            Plan = [(-2.25f, 0.78f), (1.08f, 0.8f)],
            Lean = [(0.9f, 0), (1.46f, 0.15f)],
            Bevel = 0.05f,
        },
        [(-1.9f, -1.24f), (-1.14f, -0.4f), (-0.32f, 0.72f)]
    )
    {
        HasRoofRack = true,
    }.Vehicle;

    public static readonly VehicleModel Van = new CityCarModel(
        "car-van",
        "#EFE3C8",
        length: 4.9f,
        new()
        {
            Top = [(-2.42f, 1.9f), (-2.32f, 2.1f), (0.6f, 2.12f), (0.86f, 2.02f), (1.86f, 0.94f)],
            Bottom = [(-2.42f, 0.7f)],
            Plan = [(-2.42f, 0.91f), (1.86f, 0.86f)],
            Lean = [(1.1f, 0), (2.1f, 0.1f)],
            Bevel = 0.06f,
        },
        [(0.32f, 1.36f)],
        halfWidth: 0.94f,
        belt: 1.06f,
        wheel: WheelModel.Van
    ).Vehicle;

    /// <summary>
    /// The cabin reaches almost to the nose. The body's Top has points at cabin.Front - 0.1 and
    /// _front - 0.25, here 2.84 and 2.85, so a cabin any longer would put them out of order.
    /// </summary>
    public static readonly VehicleModel SmallBus = new CityCarModel(
        "car-bus",
        "#E8A92E",
        length: 6.2f,
        new()
        {
            Top = [(-3.06f, 2.3f), (-2.94f, 2.5f), (2.1f, 2.52f), (2.3f, 2.42f), (2.94f, 0.98f)],
            Bottom = [(-3.06f, 0.7f)],
            Plan = [(-3.06f, 1.01f), (2.94f, 0.96f)],
            Lean = [(1.15f, 0), (2.5f, 0.08f)],
            Bevel = 0.07f,
        },
        [(-2.8f, -1.9f), (-1.8f, -0.9f), (-0.8f, 0.1f), (0.2f, 1.1f), (1.2f, 2.1f)],
        halfWidth: 1.04f,
        belt: 1.12f,
        wheel: WheelModel.Van
    ).Vehicle;

    private readonly Finish _paint;
    private readonly float _front,
        _belt,
        _frontAxle,
        _rearAxle;
    private readonly Hull _body,
        _cabin;
    /// <summary>
    /// From rear to front, and at least one: the last is taken as the front door's window, and
    /// Sides reads it by index.
    /// </summary>
    private readonly (float Rear, float Front)[] _windows;

    private readonly string _name;
    /// <summary>
    /// Also serves as the mark of a tall vehicle: WheelModel.Van raises the side windows and adds a
    /// white stripe.
    /// </summary>
    private readonly WheelModel _wheel;

    private CityCarModel(
        string name,
        string paint,
        float length,
        Hull cabin,
        (float, float)[] windows,
        float halfWidth = 0.87f,
        float belt = 0.9f,
        WheelModel? wheel = null
    )
    {
        _name = name;
        _paint = Finish.Of(paint).Painted();
        _cabin = cabin;
        _windows = windows;
        _belt = belt;
        _wheel = wheel ?? WheelModel.Car;
        // Half the length, as z = 0 is the middle of the vehicle. The hatchback runs from -1.975
        // to 1.975, with axles at 1.125 and -1.155.
        _front = length / 2;
        (_frontAxle, _rearAxle) = (_front - 0.85f, 0.82f - _front);
        // High belts get a nose 0.1 below them, 0.96 for the van and 1.02 for the bus; the cars,
        // with a belt of 0.9, get 0.76.
        var nose = belt > 1 ? belt - 0.1f : 0.76f;
        _body = new()
        {
            Top =
            [
                (-_front, belt - 0.05f),
                (0.12f - _front, belt),
                (cabin.Front - 0.1f, belt),
                (_front - 0.25f, nose + 0.03f),
                (_front, nose - 0.06f),
            ],
            Bottom = [(-_front, 0.34f), (0.3f - _front, 0.26f), (_front - 0.2f, 0.26f), (_front, 0.32f)],
            Plan =
            [
                (-_front, halfWidth - 0.1f),
                (0.4f - _front, halfWidth),
                (_front - 0.6f, halfWidth),
                (_front - 0.15f, halfWidth - 0.06f),
                (_front, halfWidth - 0.14f),
            ],
            Lean = [(0.26f, 0.06f), (0.44f, 0), (0.68f, 0), (belt, 0.05f)],
            Arches = [(_frontAxle, _wheel.Radius, _wheel.Radius + 0.07f), (_rearAxle, _wheel.Radius, _wheel.Radius + 0.07f)],
            Bevel = 0.05f,
        };
    }

    /// <summary>
    /// The rails in Build have fixed coordinates that fit the estate's roof, about 1.44 to 1.46
    /// high. A cabin of another height would need others.
    /// </summary>
    private bool HasRoofRack { get; init; }
    private float Roof => _cabin.Top.Max(static p => p.Y);
    /// <summary>
    /// Taken from the body at mid-length and 0.6 up, where Lean is 0, so that the sides' slope does
    /// not narrow it.
    /// </summary>
    private float HalfWidth => _body.HalfWidth(0, 0.6f);

    /// <summary>
    /// Makes a new model at each read, so the static fields read it once and keep the result. The
    /// seat takes the lower of two heights: for the hatchback Roof - 0.93 = 0.53 beats _belt - 0.2
    /// = 0.7, while the van sits at 0.86 by its belt.
    /// </summary>
    private VehicleModel Vehicle =>
        new()
        {
            Name = _name,
            Body = ModelRecipe.Make(_name, Build),
            Axles =
            [
                new(_frontAxle, (HalfWidth * 2) - 0.24f, _wheel, Steers: true, Drives: true),
                new(_rearAxle, (HalfWidth * 2) - 0.24f, _wheel),
            ],
            Solids =
            [
                VehicleParts.Solid(HalfWidth * 2, 0.28f, _belt, -_front, _front),
                VehicleParts.Solid((HalfWidth * 2) - 0.2f, _belt, Roof, _cabin.Rear + 0.15f, _cabin.Front - 0.45f),
            ],
            Lamps =
            [
                .. VehicleParts.Pair(LightType.Headlight_LowBeam, HeadLamp + new Vector3(0, 0, 0.03f), new(0.3f, 0.13f)),
                .. VehicleParts.Indicators(FrontIndicator, new(0.16f, 0.05f)),
                .. VehicleParts.Pair(LightType.Taillight, TailLamp, new(0.15f, 0.13f), facesRear: true),
                .. VehicleParts.Pair(LightType.Brakelight, TailLamp, new(0.15f, 0.13f), facesRear: true),
                .. VehicleParts.Indicators(TailLamp + new Vector3(0.11f, 0, 0), new(0.07f, 0.13f), facesRear: true),
                .. VehicleParts.Pair(LightType.Reverselight, TailLamp - new Vector3(0.11f, 0, 0), new(0.07f, 0.13f), facesRear: true),
            ],
            Seat = new(-0.38f, MathF.Min(_belt - 0.2f, Roof - 0.93f), _cabin.Front - 1.15f),
            Exit = new(-HalfWidth - 0.7f, 0, _cabin.Front - 0.9f),
            SteeringWheel = SteeringWheelModel.Car,
            SteeringWheelAt = new(-0.38f, _belt + 0.08f, _cabin.Front - 0.62f),
            Exhausts = [new(HalfWidth - 0.35f, 0.26f, -_front)],
        };

    private Vector3 HeadLamp => new(HalfWidth - 0.28f, _belt - 0.26f, _front);
    private Vector3 FrontIndicator => new(HalfWidth - 0.28f, 0.5f, _front);
    /// <summary>
    /// Indicator and reversing lamp lie 0.11 to either side, half of 0.15 plus half of 0.07, so the
    /// three glasses touch. Vehicle and Back both repeat these numbers and must change together.
    /// </summary>
    private Vector3 TailLamp => new(HalfWidth - 0.24f, _belt - 0.16f, -_front);

    private void Build(ModelKit kit)
    {
        kit.Body(_body, _paint, VehicleParts.Underside);
        // The cabin's underside is at 0.7, below the belt, so the two hulls overlap instead of
        // leaving a gap.
        kit.Body(_cabin, _paint, _paint);
        Windows(kit);
        Sides(kit);
        Face(kit);
        Back(kit);
        if (HasRoofRack)
            foreach (var _ in kit.BothSides())
                kit.Tube(
                    Palette.DarkSteel,
                    0.016f,
                    4,
                    new(0.56f, 1.44f, -1.7f),
                    new(0.56f, 1.5f, -1.6f),
                    new(0.56f, 1.52f, -0.1f),
                    new(0.56f, 1.45f, 0)
                );
    }

    private void Windows(ModelKit kit)
    {
        var (top, low) = (_cabin.Top[^2], _cabin.Top[^1]);
        // Turns heights into places along the windscreen's slope. For the hatchback, 0.95 is three
        // quarters of the way from 1.4 down to 0.8, so the glass runs from z = 0.25 to 0.86.
        var (upper, lower) = (Maths.Lerp(top.Z, low.Z, 0.06f), Maths.Lerp(top.Z, low.Z, Maths.InverseLerp(top.Y, low.Y, _belt + 0.05f)));
        kit.Panel(Palette.Glass, 0.01f, _cabin.TopWindow(upper, lower, 0.93f));

        var (bottom, edge) = (_belt + (_wheel == WheelModel.Van ? 0.22f : 0.05f), Roof - 0.14f);
        foreach (var _ in kit.BothSides())
        {
            foreach (var (rear, front) in _windows)
                kit.Panel(
                    Palette.Glass,
                    0.01f,
                    _cabin.SideWindow(
                        (rear, bottom),
                        (front, bottom),
                        (Slope(front, edge, isFront: true), edge),
                        (Slope(rear, edge, isFront: false), edge)
                    )
                );
        }
        RearWindow(kit);
    }

    /// <summary>Keeps the upper corner of a side window within the sloping pillars.</summary>
    private float Slope(float z, float y, bool isFront)
    {
        // The hatchback's front window ends at 0.72, but at height 1.32 the windscreen is already
        // at about 0.32, so the upper corner is drawn back to 0.22. A corner already clear of its
        // pillar keeps its z.
        var (a, b) = isFront ? (_cabin.Top[^2], _cabin.Top[^1]) : (_cabin.Top[1], _cabin.Top[0]);
        var pillar = Maths.Lerp(a.Z, b.Z, Maths.InverseLerp(a.Y, b.Y, y));
        return isFront ? MathF.Min(z, pillar - 0.1f) : MathF.Max(z, pillar + 0.1f);
    }

    private void RearWindow(ModelKit kit)
    {
        var (low, top) = (_cabin.Top[0], _cabin.Top[1]);
        // A first point this high means an upright tail, as on van (1.9 against 1.46) and bus.
        // There is no slope to lay glass on, so a flat pane is turned to face the rear.
        if (low.Y > _belt + 0.4f)
        {
            using (kit.At(0, Roof - 0.5f, _cabin.Rear, yaw: 180))
                kit.Panel(Palette.Glass, 0.01f, VehicleParts.Rectangle(1.4f, 0.5f));
            return;
        }
        var (lower, upper) = (Maths.Lerp(low.Z, top.Z, Maths.InverseLerp(low.Y, top.Y, _belt + 0.07f)), Maths.Lerp(low.Z, top.Z, 0.94f));
        kit.Panel(Palette.Glass, 0.01f, _cabin.TopWindow(lower, upper, 0.92f));
    }

    private void Sides(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            // The last two windows count as doors, each with a seam and handle at its rear edge.
            // The estate's rearmost window gets none, and the van, with one window, has one door a
            // side.
            foreach (var (rear, _) in _windows.TakeLast(2))
            {
                kit.SideLine(_body, VehicleParts.Gap, 0.022f, (rear - 0.03f, _belt - 0.04f), (rear - 0.03f, 0.36f));
                kit.DoorHandle(_body, rear + 0.12f, _belt - 0.13f);
            }
            // Closes the front door at its leading edge, which no window's rear seam marks.
            kit.SideLine(_body, VehicleParts.Gap, 0.022f, (_windows[^1].Front + 0.05f, _belt - 0.04f), (_windows[^1].Front + 0.05f, 0.36f));
            if (_wheel == WheelModel.Van)
                kit.SideLine(_body, Palette.White, 0.09f, (0.5f - _front, _belt - 0.2f), (_front - 0.7f, _belt - 0.2f));
            // Stops 0.5 short of each axle's middle; an arch, the wheel's radius plus 0.07, wider
            // than that would run into it.
            kit.SideLine(_body, Palette.Plastic, 0.05f, (_rearAxle + 0.5f, 0.42f), (_frontAxle - 0.5f, 0.42f));
        }
        kit.Mirrors(_cabin.OnSide(_windows[^1].Front - 0.08f, _belt + 0.08f), new(0.17f, 0.12f, 0.08f), _paint);
    }

    private void Face(ModelKit kit)
    {
        // Fills the space between the headlamps: each is 0.3 wide, so taking 0.36 off the distance
        // between their middles leaves 0.03 free at either end.
        kit.Box(new(0, HeadLamp.Y, _front - 0.02f), new((HeadLamp.X * 2) - 0.36f, 0.1f, 0.05f), Palette.Plastic, 0.012f);
        kit.Box(new(0, 0.38f, _front - 0.01f), new((HalfWidth * 2) - 0.5f, 0.12f, 0.06f), Palette.Plastic, 0.02f);
        foreach (var _ in kit.BothSides())
        {
            kit.LampIn(HeadLamp - new Vector3(0, 0, 0.015f), 0.3f, 0.13f, Palette.Plastic, VehicleParts.HeadGlass);
            kit.Box(FrontIndicator, new(0.16f, 0.05f, 0.03f), VehicleParts.AmberGlass, 0);
        }
        kit.NumberPlate(new(0, 0.5f, _front + 0.005f));
    }

    private void Back(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Box(TailLamp, new(0.15f, 0.13f, 0.05f), VehicleParts.TailGlass, 0);
            kit.Box(TailLamp + new Vector3(0.11f, 0, 0), new(0.07f, 0.13f, 0.05f), VehicleParts.AmberGlass, 0);
            kit.Box(TailLamp - new Vector3(0.11f, 0, 0), new(0.07f, 0.13f, 0.05f), VehicleParts.ClearGlass, 0);
        }
        kit.Box(new(0, 0.42f, -_front), new((HalfWidth * 2) - 0.3f, 0.1f, 0.06f), Palette.Plastic, 0.02f);
        kit.NumberPlate(new(0, 0.6f, -_front), facesRear: true);
    }
}
