namespace QV;

/// <summary>The parts of the picture that are drawn during one measurement of a <see cref="PerformanceHunter"/>, and its result.</summary>
public sealed class PerformanceScenario(string name, PerformanceHunter.Features features)
{
    public string Name => name;
    public PerformanceHunter.Features Features => features;

    /// <summary>In frames per second. 0 until it is measured.</summary>
    public float Average { get; set; }

    public float StdDev { get; set; }

    public bool DisableFeature(PerformanceHunter.Features feature) => (feature & ~features) != 0;

    public override string ToString() => Average == 0 && StdDev == 0
        ? Util.Format("PerformanceHunt New Name='{0}' Features='{1}'", name, features)
        : Util.Format("PerformanceHunt Done Name='{0}' Average='{1:N1}' StdDev='{2:N1}' Features='{3}'", name, Average, StdDev, features);
}
