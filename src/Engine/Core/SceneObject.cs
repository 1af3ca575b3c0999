using System.Diagnostics.CodeAnalysis;

namespace Vantorial.Engine;

/// <summary>
/// A named node in the tree of a scene, with components. The order of siblings is the order of drawing and layout.
/// Children of a layout rectangle get one too, unless the constructor is told otherwise.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly Members<SceneObject> _children = new();
    private readonly Members<Component> _components = new();
    private bool _active = true;
    private bool _isBeingCreated;

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>0 to 31. Cameras select by layer what they draw.</summary>
    public int Layer { get; set; }

    public Transform Transform { get; }
    public Scene Scene { get; private set; }
    public SceneObject? Parent { get; private set; }

    /// <summary>The children in order, without destroyed ones.</summary>
    public Members<SceneObject> Children => _children;
    public Members<Component> Components => _components;

    /// <summary>Whether the object itself is active. See <see cref="ActiveInTree"/>.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (IsDestroyed) return;
            _active = value;
            if (IsAwake) RefreshActivity();
        }
    }

    /// <summary>Whether this object and all its ancestors are active.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>True while a change of the object's activity enables or disables its components.</summary>
    internal bool IsSwitching { get; private set; }

    /// <summary>False while the tree is being built. <see cref="Wake"/> then creates and enables all components.</summary>
    internal bool IsAwake { get; private set; }

    /// <param name="layout">Whether the object gets a layout rectangle. By default the same as its parent.</param>
    public SceneObject(string name, SceneObject? parent = null, bool? layout = null)
        : this(name, parent ?? World.Current.PersistentScene.Root, parent?.Scene ?? World.Current.PersistentScene, layout, asleep: false) { }

    internal SceneObject(string name, SceneObject? parent, Scene scene, bool? layout, bool asleep)
    {
        Name = name;
        Scene = scene;
        Join(scene.World);
        Transform = layout ?? parent?.Transform is LayoutRect ? new LayoutRect() : new Transform();
        _components.Add(Transform);
        Transform.Attach(this);
        if (parent is not null)
        {
            Link(parent);
            Layer = parent.Layer;
            Transform.ParentChanged();
            if (parent.IsAwake) parent.NotifyChildrenChanged();
        }
        if (!asleep) Wake();
    }

    public LayoutRect Rect => Transform as LayoutRect
        ?? throw new InvalidOperationException($"\"{this.Path}\" has no layout rectangle");

    /// <summary>The names from the top of the scene to this object: "Menu/panel/title".</summary>
    public string Path => Parent is { } parent && parent != Scene.Root ? $"{parent.Path}/{Name}" : Name;

    // --- Components

    public T Add<T>() where T : Component, new() => Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Adds a component. It is created, and enabled on an active object, before this call returns.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed) throw new InvalidOperationException($"\"{Name}\" was destroyed; it takes no {typeof(T).Name}");
        _components.Add(component);
        component.Attach(this);
        if (!IsAwake) return component;
        component.Create();
        component.RefreshRunning();
        return component;
    }

    /// <summary>Returns the first component of that type or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T { } found && !component.IsDestroyed) return found;
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? found) where T : class => (found = Get<T>()) is not null;

    public T Need<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"\"{Path}\" has no {typeof(T).Name}");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Searches this object, then its ancestors.</summary>
    public T? GetAbove<T>(bool inactiveToo = true) where T : class
    {
        for (var current = this; current is not null; current = current.Parent)
            if ((inactiveToo || current.ActiveInTree) && current.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Searches this object and its descendants, depth first, parents before children.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (IsDestroyed || (!inactiveToo && !ActiveInTree)) return null;
        if (Get<T>() is { } component) return component;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactiveToo) is { } found) return found;
        return null;
    }

    public T NeedBelow<T>(bool inactiveToo = false) where T : class =>
        GetBelow<T>(inactiveToo) ?? throw new InvalidOperationException($"\"{Path}\" has no {typeof(T).Name} below it");

    public List<T> GetAllBelow<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactiveToo);
        return found;
    }

    /// <summary>Like <see cref="GetAllBelow{T}"/>, but adds to an existing list.</summary>
    public void CollectBelow<T>(List<T> found, bool inactiveToo = false) where T : class
    {
        if (IsDestroyed || (!inactiveToo && !ActiveInTree)) return;
        foreach (var component in _components)
            if (component is T fitting && !component.IsDestroyed) found.Add(fitting);
        foreach (var child in _children) child.CollectBelow(found, inactiveToo);
    }

    /// <summary>Returns the first descendant of that name, or null. A path such as "list/row" searches level by level.</summary>
    public SceneObject? Find(string name)
    {
        var slash = name.IndexOf('/');
        var first = slash < 0 ? name : name[..slash];
        foreach (var child in _children)
        {
            if (child.IsDestroyed) continue;
            if (child.Name == first && (slash < 0 ? child : child.Find(name[(slash + 1)..])) is { } found) return found;
        }
        foreach (var child in _children)
            if (!child.IsDestroyed && child.Find(name) is { } found) return found;
        return null;
    }

    // --- Messages

    /// <summary>Calls the public method of that name on every component that has one.</summary>
    /// <returns>Whether any component has the method.</returns>
    public bool Send(string message, object? argument = null, bool required = false)
    {
        var received = Deliver(message, argument, hasMore: false) || Deliver(message, argument, hasMore: true);
        if (!received && required) World.Log.Error($"\"{Path}\" has no component with the method {message}");
        return received;
    }

    private bool Deliver(string message, object? argument, bool hasMore)
    {
        var received = false;
        foreach (var component in _components)
        {
            if (component.IsDestroyed || TypeTable.Of(component.GetType()).FindMessage(message) is not { } operation || operation.HasMore != hasMore) continue;
            received = true;
            try { operation.Call(component, argument); }
            catch (Exception error) { World.Report(error, component); }
        }
        return received;
    }

    public bool SendUp(string message, object? argument = null, bool required = false)
    {
        var received = false;
        for (var current = this; current is not null; current = current.Parent) received |= current.Send(message, argument);
        if (!received && required) World.Log.Error($"no component on \"{Path}\" or above has the method {message}");
        return received;
    }

    public bool SendDown(string message, object? argument = null, bool required = false)
    {
        var received = Send(message, argument);
        foreach (var child in _children)
            if (!child.IsDestroyed) received |= child.SendDown(message, argument);
        if (!received && required) World.Log.Error($"no component on \"{Path}\" or below has the method {message}");
        return received;
    }

    // --- The tree

    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Parent is not { } parent || SiblingIndex == value) return;
            parent._children.Remove(this);
            parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
            parent.NotifyChildrenChanged();
        }
    }

    /// <param name="keepPlace">Keeps the position in the world; otherwise the local position stays.</param>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        parent ??= Scene.Root;
        if (IsDestroyed || parent == Parent) return;
        for (var current = parent; current is not null; current = current.Parent)
            if (current == this) throw new ArgumentException($"\"{Path}\" can't move below itself");

        var pose = keepPlace ? Transform.Pose : default;
        var previous = Parent;
        Link(parent);
        if (keepPlace) Transform.Pose = pose;
        Transform.ParentChanged();
        previous?.NotifyChildrenChanged();
        parent.NotifyChildrenChanged();
        if (IsAwake) RefreshActivity();
        else if (parent.IsAwake) Wake();
        Notify<IParentChanged>(static listener => listener.ParentChanged());
    }

    /// <summary>
    /// Destroys the object with its children. It leaves its parent's children immediately; its components are destroyed
    /// at the end of the frame and can use <see cref="Parent"/> until then.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        _active = false;
        RefreshActivity();
        // A callback may have destroyed the object or activated it again.
        if (IsDestroyed) return;
        MarkDestroyed();
        RefreshActivity();
        Parent?._children.Remove(this);
        World.QueueRemoval(this);
    }

    /// <summary>Copies the tree to the given parent. References within the tree point to the copies.</summary>
    public SceneObject Copy(SceneObject? parent = null) => Copying.Copy(this, parent ?? Parent ?? Scene.Root);

    public override string ToString() => Path;

    /// <summary>Creates all components, active or not, then enables the active ones.</summary>
    internal void Wake()
    {
        if (IsAwake) return;
        IsAwake = _isBeingCreated = true;
        foreach (var component in _components) component.Create();
        foreach (var child in _children) child.Wake();
        _isBeingCreated = false;
        RefreshActivity();
    }

    internal void Leave()
    {
        // Objects that were added to a destroyed parent get here without a call to Destroy.
        Parent?._children.Remove(this);
        Parent?.NotifyChildrenChanged();
        Parent = null;
    }

    internal void FinishTree()
    {
        IsDestroyed = true;
        foreach (var component in _components) component.Finish();
        // A child that was added late may have been removed again.
        foreach (var child in _children)
            if (child.Parent == this) child.FinishTree();
    }

    internal void Drop(Component component) => _components.Remove(component);

    private void Link(SceneObject parent)
    {
        Parent?._children.Remove(this);
        Parent = parent;
        parent._children.Add(this);
        if (Scene != parent.Scene) MoveTo(parent.Scene);
        // The new parent is already destroyed, so this object is destroyed at the end of the frame too.
        if (parent.IsDestroyed) World.QueueRemoval(this);
    }

    private void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in _children) child.MoveTo(scene);
    }

    private void RefreshActivity()
    {
        var now = _active && !IsDestroyed && !_isBeingCreated && Parent is null or { ActiveInTree: true };
        if (now == ActiveInTree) return;
        ActiveInTree = now;
        World.Layout.Touch(Transform);
        World.ActivationQueue.Begin();
        var wasSwitching = IsSwitching;
        IsSwitching = true;
        // A callback may change the activity again, so the loop reads the current state each time.
        foreach (var component in _components)
        {
            if (!ActiveInTree) World.Routines.StopAll(component);
            component.RefreshRunning();
        }
        IsSwitching = wasSwitching;
        foreach (var child in _children) child.RefreshActivity();
        World.ActivationQueue.End();
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in _components) component.IsDestroyed = true;
        foreach (var child in _children) child.MarkDestroyed();
    }

    private void NotifyChildrenChanged()
    {
        if (IsDestroyed) return;
        World.Layout.Touch(Transform);
        Notify<IChildrenChanged>(static listener => listener.ChildrenChanged());
    }

    /// <summary>Notifies all components of that type. An exception in one of them doesn't stop the others.</summary>
    internal void Notify<T>(Action<T> notify) where T : class
    {
        foreach (var component in _components)
        {
            if (component is not T listener || component.IsDestroyed) continue;
            try { notify(listener); }
            catch (Exception error) { World.Report(error, component); }
        }
    }
}
