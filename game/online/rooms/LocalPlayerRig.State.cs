namespace Quarnby;

public static partial class LocalPlayerRig
{
    /// <summary>In a vehicle only its place, speed, model, paint and trailer are set.</summary>
    public struct State
    {
        /// <summary>Of the car while driving, as are yaw and speed.</summary>
        public Vector3 position;
        public float yaw;
        public float speed;

        public bool inVehicle;
        public string? vehicleModelId;
        public byte vehiclePaint;

        /// <summary>The place in the catalog, from 1.</summary>
        public byte emoteIndex;
        public bool carryingBarrel;

        /// <summary>1 for the axe, 2 for the pickaxe.</summary>
        public byte chopToolIndex;

        /// <summary>Of the last car, also on foot.</summary>
        public bool hasTrailer;

        /// <summary>Degrees by which the trailer's nose points to the car's right.</summary>
        public float trailerArticulation;

        public bool fighting;
        public bool blocking;
        public bool blockLow;
        public float fightStamina01;

        public byte consumeState;
        public byte consumeItem;

        /// <summary>What the hands hold, a barrel aside; the argument is a pack's resource or an item's code.</summary>
        public byte carryKind;
        public byte carryArg;
    }
}
