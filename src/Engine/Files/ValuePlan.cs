using System.Collections;

namespace Vantorial.Engine;

/// <summary>Creates the value of a member for each new object.</summary>
internal abstract class ValuePlan
{
    public abstract object? Make(SceneObject[] created);

    /// <summary>Loads the assets that <see cref="Make"/> uses, except for templates, which may contain themselves.</summary>
    public virtual IEnumerable<object> LoadAssets() => [];

    /// <summary>An immutable value, such as a number, a text or a colour.</summary>
    public sealed class Constant(object? value) : ValuePlan
    {
        public override object? Make(SceneObject[] created) => value;
    }

    /// <summary>A value that is parsed again for each object, since it is mutable, such as a list.</summary>
    public sealed class Read(Type type, string text) : ValuePlan
    {
        public override object? Make(SceneObject[] created) => ValueReader.Read(type, text);
    }

    public sealed class Asset(Assets assets, Type kind, string path) : ValuePlan
    {
        public override object Make(SceneObject[] created) => assets.Get(kind, path);

        public override IEnumerable<object> LoadAssets() => kind == typeof(ObjectTemplate) ? [] : [assets.Get(kind, path)];
    }

    public sealed class Reference(ObjectPlan target, Type wanted) : ValuePlan
    {
        public override object? Make(SceneObject[] created)
        {
            var owner = created[target.Index];
            if (wanted == typeof(SceneObject)) return owner;
            foreach (var component in owner.Components)
                if (wanted.IsInstanceOfType(component)) return component;
            return null;
        }
    }

    public sealed class Owned(ComponentPlan plan) : ValuePlan
    {
        public override object Make(SceneObject[] created)
        {
            var instance = Activator.CreateInstance(plan.Type)!;
            plan.Apply(instance, created);
            return instance;
        }

        public override IEnumerable<object> LoadAssets() => plan.LoadAssets();
    }

    public sealed class Items(Type type, IReadOnlyList<ValuePlan> items) : ValuePlan
    {
        public override object Make(SceneObject[] created)
        {
            if (type.IsArray)
            {
                var array = Array.CreateInstance(type.GetElementType()!, items.Count);
                for (var i = 0; i < items.Count; i++) array.SetValue(items[i].Make(created), i);
                return array;
            }
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var item in items) list.Add(item.Make(created));
            return list;
        }

        public override IEnumerable<object> LoadAssets() => items.SelectMany(static item => item.LoadAssets());
    }
}
