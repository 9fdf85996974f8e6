using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class MovementTests : IDisposable
{
    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    // Bones in the figure's space as the movements were drawn.
    [Theory]
    [InlineData(
        "Walk",
        0.1f,
        "Head 0.013 1.417 0.08, LeftHand -0.196 0.961 0.401, RightHand 0.27 0.89 -0.276, RightLowerLeg 0.117 0.503 0.235, LeftFoot -0.119 0.2 -0.372"
    )]
    [InlineData(
        "Run",
        0.2f,
        "Head 0.013 1.49 0.134, LeftHand -0.278 1.02 0.067, RightHand 0.149 1.102 0.39, RightLowerLeg 0.118 0.533 -0.137, LeftFoot -0.075 0.303 0.457"
    )]
    [InlineData(
        "CarryWalk",
        0.3f,
        "Head 0.01 1.432 -0.052, LeftHand -0.165 1.015 0.374, RightHand 0.183 1.013 0.373, RightLowerLeg 0.151 0.449 0.018, LeftFoot -0.124 0.164 0.261"
    )]
    [InlineData(
        "PunchR",
        0.22f,
        "Head -0.03 1.355 0.291, LeftHand -0.12 1.255 0.461, RightHand 0 1.37 0.775, RightLowerLeg 0.085 0.416 0.27, LeftFoot -0.145 0.095 0.17"
    )]
    [InlineData(
        "GetUp",
        0.6f,
        "Head 0.087 0.64 -0.437, LeftHand -0.198 0.287 -0.019, RightHand 0.327 0.062 -0.775, RightLowerLeg 0.264 0.258 0.08, LeftFoot -0.163 0.102 0.33"
    )]
    [InlineData(
        "SitDrive",
        0f,
        "Head 0 1.092 -0.134, LeftHand -0.175 0.907 0.298, RightHand 0.175 0.907 0.298, RightLowerLeg 0.156 0.533 0.354, LeftFoot -0.142 0.104 0.386"
    )]
    [InlineData(
        "Mine",
        0.4f,
        "Head -0.009 1.449 -0.176, LeftHand 0.06 1.731 0.082, RightHand 0.069 1.773 -0.026, RightLowerLeg 0.205 0.506 0.085, LeftFoot -0.175 0.095 0.18"
    )]
    [InlineData(
        "DogTrot",
        0.1f,
        "Head 0.007 0.686 0.354, LeftHand -0.085 0.075 0.171, RightHand 0.085 0.193 0.299, RightLowerLeg 0.083 0.266 -0.2, LeftFoot -0.08 0.266 -0.231"
    )]
    [InlineData(
        "DogRun",
        0.21f,
        "Head 0 0.793 0.309, LeftHand -0.085 0.077 0.288, RightHand 0.085 0.121 0.449, RightLowerLeg 0.08 0.274 -0.268, LeftFoot -0.08 0.283 -0.517"
    )]
    public void A_movement_puts_the_bones_where_it_was_drawn(string clip, float time, string expected)
    {
        var kind = clip.StartsWith("Dog", StringComparison.Ordinal) ? FigureKinds.Dog : FigureKinds.Human;
        var bones = new BonePlaces(kind.Rig.Skeleton);
        var pose = kind.Rig.Layout.Rest.ToArray();
        kind.Clips[clip].Sample(time, pose);
        kind.Rig.Place(pose, bones, Footing.Level, Footing.Level);
        foreach (var bone in expected.Split(", "))
        {
            var words = bone.Split(' ');
            float Number(int i) => float.Parse(words[i], System.Globalization.CultureInfo.InvariantCulture);
            var off = Vector3.Distance(new(Number(1), Number(2), Number(3)), bones.Positions[kind.Rig.Skeleton[words[0]]]);
            Assert.True(off < 0.006f, $"{clip}: {words[0]} is {off * 1000:0} mm away");
        }
    }
}
