/*
 * Checks that a bumper torn from its car can be hung back by a Veltra_Joint. The joint's
 * properties must be read while it is whole, since loosening changes them and SetProperties
 * restores what was read.
 */
namespace Quarnby.Tests;

public class PartJointTests
{
    [Fact]
    public void A_part_that_fell_off_hangs_on_its_vehicle_again()
    {
        using var run = new Run();
        var car = run.Scene.Add("car");
        car.Position = new(0, 5, 0);
        car.Add<BoxCollider>(static b => b.Size = new(2, 1, 4));
        // Kinematic, so the car stays at height 5 and only the bumper can fall.
        var body = car.Add<Body>(static b => (b.Mass, b.IsKinematic) = (1500, true));
        var bumper = new Node("bumper", car) { LocalPosition = new(0, 0, 2.3f) };
        bumper.Add<BoxCollider>(static b => b.Size = new(1.8f, 0.3f, 0.2f));
        bumper.Add<Body>(static b => b.Mass = 15);
        var joint = bumper.Add<Joint>(j => j.ConnectedBody = body);
        var hung = new Veltra_Joint();
        hung.GetProperties(joint);

        Veltra_Joint.LoosePart(joint);
        bumper.SetParent(null);
        // 40 frames are 0.8 seconds, enough for a fall of about 3 metres.
        Run.Frames(40);
        Assert.True(bumper.Position.Y < 4, $"The bumper still hangs at {bumper.Position}.");

        hung.SetProperties(joint);
        Run.Frames(100);
        Assert.Same(car, bumper.Parent);
        // The car's position plus the bumper's local offset of 2.3.
        Assert.True(Vector3.Distance(new(0, 5, 2.3f), bumper.Position) < 0.05f, $"The bumper hangs at {bumper.Position}.");
    }
}
