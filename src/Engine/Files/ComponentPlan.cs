namespace Vantorial.Engine;

internal sealed class ComponentPlan(Type type)
{
    public Type Type { get; } = type;
    public List<(SetMember Member, ValuePlan Value)> Settings { get; } = [];

    public void Apply(object target, SceneObject[] created)
    {
        foreach (var (member, value) in Settings) member.Set(target, value.Make(created));
    }

    public IEnumerable<object> LoadAssets() => Settings.SelectMany(static setting => setting.Value.LoadAssets());
}
