using System.Collections;

namespace Vantorial.Engine;

/// <summary>The built-in actions of state machines. Files use them by class name.</summary>
public static class MachineActions
{
    public sealed class Wait : MachineAction
    {
        private double _left;

        [Set] public Value<float> Seconds { get; set; } = 1;

        /// <summary>Whether to ignore the speed of the game and pauses.</summary>
        [Set] public bool RealTime { get; set; }

        protected internal override bool Enter()
        {
            _left = Seconds.Of(Machine);
            return false;
        }

        protected internal override bool Update()
        {
            _left -= Delta(RealTime);
            return _left <= 0;
        }
    }

    /// <summary>Keeps the caller of the current event waiting until a <see cref="Release"/>.</summary>
    public sealed class Hold : MachineAction
    {
        protected internal override bool Enter()
        {
            Machine.Hold();
            return true;
        }
    }

    public sealed class Release : MachineAction
    {
        protected internal override bool Enter()
        {
            Machine.ReleaseAll();
            return true;
        }
    }

    /// <summary>Sends an event to this machine or to the machine of another object.</summary>
    public sealed class Send : MachineAction
    {
        private MachineCall? _call;

        [Set] public required string Event { get; set; }
        [Set] public Target To { get; set; }

        /// <summary>Whether to wait until the other machine releases the call.</summary>
        [Set] public bool Waits { get; set; }

        protected internal override bool Enter()
        {
            var machine = To.Of(Machine).Need<Machine>();
            if (Waits) _call = machine.Call(Event);
            else machine.Send(Event);
            return Update();
        }

        protected internal override bool Update() => _call?.KeepWaiting != true;

        protected internal override string? TargetCheck(SceneObject sceneObject) =>
            To.FindWithoutMachine(sceneObject) is { } target && target.Get<Machine>() is null ? $"finds no machine on \"{target.Name}\"" : null;
    }

    /// <summary>
    /// Calls a public method of a component by name. If it returns a routine or an <see cref="IWait"/>, the action
    /// waits for it. Routines run on that component.
    /// </summary>
    public sealed class Call : MachineAction
    {
        private Routine? _routine;
        private IWait? _wait;

        [Set] public required string Operation { get; set; }
        [Set] public Target On { get; set; }

        /// <summary>The argument: a text, a number, or a variable such as "$damage".</summary>
        [Set] public string? With { get; set; }

        [Set] public bool Waits { get; set; } = true;

        /// <summary>Whether to skip the call if the object doesn't exist, instead of failing.</summary>
        [Set] public bool Optional { get; set; }

        protected internal override bool Enter()
        {
            if (Optional && !On.IsThere(Machine)) return true;
            var target = On.Of(Machine);
            var (component, operation) = Find(target, hasMore: false) ?? Find(target, hasMore: true)
                ?? throw new MissingMethodException($"no component on \"{target.Path}\" has a method {Operation}");
            var argument = With is ['$', .. var name] ? Machine.Find(name)?.Boxed : With;
            switch (operation.Call(component, argument))
            {
                case IEnumerator steps: _routine = component.StartRoutine(steps); break;
                case Routine routine: _routine = routine; break;
                case IWait wait: _wait = wait; break;
            }
            return !Waits || Update();
        }

        protected internal override bool Update() => _routine?.Ended ?? !(_wait?.KeepWaiting ?? false);

        protected internal override string? TargetCheck(SceneObject sceneObject) =>
            On.FindWithoutMachine(sceneObject) is { } target
            && Message.FindMistake(target.Name, target.Components.Select(component => component.GetType()), Operation,
                With is ['$', ..] ? null : With) is { } mistake
                ? $"has an invalid call: {mistake}" : null;

        private (Component Component, Message Operation)? Find(SceneObject target, bool hasMore)
        {
            foreach (var component in target.Components)
                if (component.IsAlive() && TypeTable.Of(component.GetType()).FindMessage(Operation) is { } found && found.HasMore == hasMore)
                    return (component, found);
            return null;
        }
    }

    /// <summary>Sets a member of a component: <c>field="Image.color"</c>.</summary>
    public sealed class Set : MachineAction
    {
        [Engine.Set] public required FieldName Field { get; set; }
        [Engine.Set] public required string Value { get; set; }
        [Engine.Set] public Target On { get; set; }

        protected internal override bool Enter()
        {
            var (owner, member) = Field.Of(On.Of(Machine));
            FieldName.Write(owner, member, Value is ['$', .. var name] ? Machine.Find(name)?.Boxed : MachineVariable.Read(NumberPort.TypeOf(member), Value));
            return true;
        }

        protected internal override string? ErrorCheck() => Field.ErrorCheck(Value);
        protected internal override string? TargetCheck(SceneObject sceneObject) => Field.TargetCheck(On.FindWithoutMachine(sceneObject));
    }

    /// <summary>Animates a numeric member, such as a position, size, colour or opacity, to a value.</summary>
    public sealed class Tween : MachineAction
    {
        private Engine.Tween? _tween;

        [Engine.Set] public required FieldName Field { get; set; }
        [Engine.Set] public required string To { get; set; }
        [Engine.Set] public Target On { get; set; }
        [Engine.Set] public Value<float> Seconds { get; set; } = 0.3f;
        [Engine.Set] public Ease Ease { get; set; }

        /// <summary>If false, the tween also continues after the machine leaves the state.</summary>
        [Engine.Set] public bool Waits { get; set; } = true;

        protected internal override bool Enter()
        {
            var (owner, member) = Field.Of(On.Of(Machine));
            var port = NumberPort.Find(owner.GetType(), Field.Name)!;
            // Write the target value to the member and read it back, since the member converts it to numbers.
            var from = port.Get(owner);
            FieldName.Write(owner, member, To is ['$', .. var name] ? Machine.Find(name)?.Boxed : ValueReader.Read(port.ValueType, To));
            var to = port.Get(owner);
            port.Set(owner, from);
            _tween = owner.Count(0, 1, Seconds.Of(Machine), part => port.Set(owner, from + (to - from) * part), Ease);
            return !Waits;
        }

        protected internal override bool Update() => _tween!.Ended;

        protected internal override void Leave()
        {
            if (Waits) _tween?.Cancel();
        }

        protected internal override string? ErrorCheck() => Field.ErrorCheck(To, numbersOnly: true);
        protected internal override string? TargetCheck(SceneObject sceneObject) => Field.TargetCheck(On.FindWithoutMachine(sceneObject));
    }

    /// <summary>Plays a clip, a figure's animation, a particle system or a sound, depending on the object's components.</summary>
    public sealed class Play : MachineAction
    {
        private IWait? _wait;

        /// <summary>The clip to play. By default, the component's own clip.</summary>
        [Engine.Set] public string? Name { get; set; }
        [Engine.Set] public Target On { get; set; }

        /// <summary>Whether to wait for the end. Sounds are never waited for.</summary>
        [Engine.Set] public bool Waits { get; set; } = true;

        protected internal override bool Enter()
        {
            var target = On.Of(Machine);
            if (target.TryGet<ClipPlayer>(out var clips)) _wait = clips.Play(Name);
            else if (target.TryGet<Figure>(out var figure)) _wait = figure.Play(Name ?? "");
            else if (target.TryGet<ParticleSystem>(out var particles))
            {
                particles.Play();
                _wait = Engine.Wait.While(() => particles.IsAlive() && particles.IsPlaying);
            }
            else if (target.TryGet<SoundSource>(out var sound))
            {
                if (Name is null) sound.Play();
                else sound.PlayOneShot(Machine.World.Service<Assets>().Get<SoundClip>(Name));
            }
            else throw new InvalidOperationException($"\"{target.Path}\" has nothing to play");
            return !Waits || Update();
        }

        protected internal override bool Update() => !(_wait?.KeepWaiting ?? false);

        protected internal override string? TargetCheck(SceneObject sceneObject)
        {
            if (On.FindWithoutMachine(sceneObject) is not { } target) return null;
            var plays = target.TryGet<ClipPlayer>(out var clips) ? Name is null || clips.FindClip(Name) is not null
                : target.TryGet<Figure>(out var figure) ? figure.Data is not { } data || data.FindAnimation(Name ?? "") is not null
                : target.Get<ParticleSystem>() is not null
                    || (target.Get<SoundSource>() is not null && (Name is null || sceneObject.World.Service<Assets>().Exists(Name)));
            return plays ? null : $"finds no {Name ?? "clip"} to play on \"{target.Name}\"";
        }
    }

    /// <summary>Creates an object from a template, and optionally stores it in a variable.</summary>
    public sealed class Spawn : MachineAction
    {
        [Engine.Set] public required string Template { get; set; }
        [Engine.Set] public Target Below { get; set; }
        [Engine.Set] public string? Into { get; set; }

        protected internal override bool Enter()
        {
            var created = Below.Of(Machine).Make(Template);
            if (Into is { } name) Machine.Set(name, created);
            return true;
        }

        protected internal override string? ErrorCheck() =>
            World.Current.Service<Assets>().FindFile($"templates/{Template}.xml") is null ? $"there is no template {Template}" : null;
    }

    public sealed class Activate : MachineAction
    {
        [Engine.Set] public Target On { get; set; }
        [Engine.Set] public bool Active { get; set; } = true;

        protected internal override bool Enter()
        {
            On.Of(Machine).Active = Active;
            return true;
        }
    }

    public sealed class Destroy : MachineAction
    {
        [Engine.Set] public Target On { get; set; }

        protected internal override bool Enter()
        {
            On.Of(Machine).Destroy();
            return true;
        }
    }

    /// <summary>Stores a value in a declared variable of the machine.</summary>
    public sealed class Store : MachineAction
    {
        [Engine.Set] public required string In { get; set; }
        [Engine.Set] public required string Value { get; set; }

        protected internal override bool Enter()
        {
            var cell = Machine.Find(In) ?? throw new KeyNotFoundException($"the machine has no variable {In}");
            cell.Boxed = Value is ['$', .. var other] ? Machine.Find(other)?.Boxed
                : MachineVariable.Read(cell.GetType().GetGenericArguments()[0], Value);
            return true;
        }
    }
}
