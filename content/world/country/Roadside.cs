/*
 * Sets props along one side of a road. At turns a distance along the road and one from its lane
 * into a point on the map, and the other methods build on it. Trees stand singly; hedgerows,
 * fences and pipelines are rows of pieces that OpenLand.Piece lays from point to point where it
 * can.
 */
namespace Quarnby.Content;

/// <summary>Lines one side of a country road, between two distances along it and at some metres from its lane.</summary>
internal readonly record struct Roadside(PropField Field, RoadPath Road, bool OnRight)
{
    public Vector2 At(float along, float fromLane)
    {
        var ahead = Road.AheadAt(along);
        // Measured from the edge of the lane: 10 beside a road 6 wide is 13 from its middle. With
        // the road ahead toward +z, right is +x.
        var point = Road.PointAt(along) + (new Vector3(ahead.Z, 0, -ahead.X) * ((Road.Road.Width / 2) + fromLane) * (OnRight ? 1 : -1));
        return new(point.X, point.Z);
    }

    public void Trees(float from, float to, float fromLane, float every, params ReadOnlySpan<Prop> kinds)
    {
        for (var along = from; along <= to; along += every)
        {
            // One dice picks both kind and heading. Times 3600 it makes ten turns, so trees of one
            // kind still face different ways. It has to stay below 1, or the index would pass the
            // last kind.
            var (place, dice) = (At(along, fromLane), Patches.Dice((int)along, 0, 61));
            if (OpenLand.IsFree(place, 3) && !Vegetation.IsInFirstView(place))
                Field.Add(kinds[(int)(dice * kinds.Length)], Land.On(place.X, place.Y), dice * 3600);
        }
    }

    public void Hedgerow(float from, float to, float fromLane) => Line(PlantProps.Hedgerow, PlantProps.HedgerowLength, from, to, fromLane);

    public void Fence(float from, float to, float fromLane) => Line(CountryProps.RailFence, CountryProps.FenceLength, from, to, fromLane);

    /// <summary>It dives below whatever is in its way.</summary>
    public void Pipeline(float from, float to, float fromLane)
    {
        var wasLaid = false;
        // Goes one step beyond the end to close a run that is still open. From 0 to 20 it lays
        // pieces at 0, 8 and 16, and at 24 only the end piece.
        for (var along = from; along < to + PipelineProps.Length; along += PipelineProps.Length)
        {
            var (here, next) = (At(along, fromLane), At(along + PipelineProps.Length, fromLane));
            var isLaid = along < to && OpenLand.Piece(Field, PipelineProps.Piece, here, next);
            // An end is due only where laid and not laid meet. Start and stop differ by half a
            // turn, so that +x looks into the run both times.
            if (isLaid != wasLaid)
                Field.Add(PipelineProps.End, Land.On(here.X, here.Y), Maths.HeadingOf(Road.AheadAt(along)) + (isLaid ? -90 : 90));
            wasLaid = isLaid;
        }
    }

    /// <summary>Turned a little toward the road, for those who drive on its side.</summary>
    public void Billboard(float along, float fromLane, string key)
    {
        var place = At(along, fromLane);
        var (foot, heading) = (Land.On(place.X, place.Y), Maths.HeadingOf(Road.AheadAt(along)) + (OnRight ? 210 : 30));
        Field.Add(CountryProps.Billboard, foot, heading);
        Field.Write(CountryProps.OnBillboard(key), foot, heading);
    }

    private void Line(Prop piece, float length, float from, float to, float fromLane)
    {
        // Whole pieces only: from 0 to 20 with a length of 8 it lays two and leaves the last 4
        // empty. A refused piece leaves a gap, and the row goes on behind it.
        for (var along = from; along + length <= to; along += length)
            OpenLand.Piece(Field, piece, At(along, fromLane), At(along + length, fromLane));
    }
}
