using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The parent of the battle's cameras. It simulates a handheld camera: it tilts with the device, drifts slightly, reacts to
/// dragged gems, and shakes on impacts. Other components find it by the name of its object.
/// </summary>
public sealed class BattleCameraMount : GyroOrbit
{
    public const string ObjectName = "BattleCameraMount";

    private Vector3 _basePosition, _driftEuler, _impulseEuler;
    private float _shakeDuration;
    private bool _isShaking;

    /// <summary>The distance from the cameras to the point around which they rotate.</summary>
    [Set] public float OrbitDistance { get; set; } = 50;

    [Set] public bool Drift { get; set; } = true;

    /// <summary>The maximum drift up or down and to the sides in degrees, and its period in seconds.</summary>
    [Set] public Vector3 SteadicamDrift { get; set; } = new(0.25f, 1, 1);

    /// <summary>Whether torque rotates the mount.</summary>
    [Set] public bool Impulse { get; set; }

    /// <summary>The fraction of an impulse that remains after 1/60 s.</summary>
    [Set] public float ImpulseDecay { get; set; } = 0.5f;

    /// <summary>Degrees for one unit of torque.</summary>
    [Set] public float ImpulseCoefficient { get; set; } = 0.001f;

    /// <summary>In degrees.</summary>
    [Set] public Vector3 ImpulseLimit { get; set; } = new(2, 2, 0);

    public static BattleCameraMount? Find(World world) => world.Find(ObjectName).Live()?.Get<BattleCameraMount>();

    /// <summary>Shakes the cameras. Extends a running shake without changing its intensity.</summary>
    /// <param name="intensity">The maximum offset in units.</param>
    /// <param name="length">In seconds.</param>
    public void Shake(float intensity, float length)
    {
        _shakeDuration = _isShaking ? _shakeDuration + length : length;
        if (!_isShaking) StartRoutine(Shake(intensity));
    }

    public void ApplyTorque(Vector3 amount) => _impulseEuler += new Vector3(amount.X, amount.Y, 0) * ImpulseCoefficient;

    public override void Update()
    {
        var rotation = FollowDevice();
        if (Drift) rotation *= Turns.FromEuler(_driftEuler);
        if (Impulse)
        {
            _impulseEuler = Vector3.Clamp(_impulseEuler * MathF.Pow(ImpulseDecay, Clock.Delta * 60), -ImpulseLimit, ImpulseLimit);
            rotation *= Turns.FromEuler(_impulseEuler);
        }
        Transform.LocalRotation = rotation;
    }

    protected override void OnEnabled()
    {
        // End an interrupted shake.
        if (_isShaking) Transform.LocalPosition = _basePosition;
        _isShaking = false;
        StartRoutine(DriftAbout());
    }

    /// <summary>Moves the mount to the point around which the cameras rotate, without moving the cameras.</summary>
    protected override void OnCreated()
    {
        var forward = new Vector3(0, 0, OrbitDistance);
        Transform.LocalPosition += forward;
        foreach (var child in Object.Children) child.Transform.LocalPosition -= forward;
        _basePosition = Transform.LocalPosition;
    }

    private IEnumerator DriftAbout()
    {
        for (var side = 1; ; side = -side)
        {
            var (begin, random) = (_driftEuler, World.Random);
            var end = new Vector3(random.NextSingle() * SteadicamDrift.X * side, (random.NextSingle() * 2 - 1) * SteadicamDrift.Y, 0);
            var length = MathF.Max(SteadicamDrift.Z, 0.001f);
            for (var elapsed = 0f; elapsed < length; elapsed += Clock.Delta)
            {
                _driftEuler = Vector3.Lerp(begin, end, MathF.Sin(elapsed / length * MathF.PI / 2));
                yield return null;
            }
        }
    }

    private IEnumerator Shake(float intensity)
    {
        _isShaking = true;
        for (var elapsed = 0f; elapsed < _shakeDuration; elapsed += Clock.Delta)
        {
            var range = intensity * (1 - elapsed / _shakeDuration);
            Transform.LocalPosition = _basePosition + range * new Vector3(Random(), Random(), Random());
            yield return null;
        }
        Transform.LocalPosition = _basePosition;
        _isShaking = false;

        float Random() => World.Random.NextSingle() * 2 - 1;
    }
}
