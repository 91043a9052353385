namespace Quarrymoor.Engine.Motion;

/// <summary>Base of what plays clips. It asks to be moved; once at rest it costs nothing.</summary>
public abstract class Mover : Component
{
    internal bool Moving,
        Listed;

    private protected void Move()
    {
        Moving = true;
        if (!Listed)
            Host.Get<Movers>().Add(this);
    }

    /// <summary>False when it has come to rest.</summary>
    internal abstract bool Advance(float delta);
}

/// <summary>Everything that plays clips, in the motion phase.</summary>
internal sealed class Movers : IHostPart
{
    private readonly List<Mover> _all = [];
    private Host _host = null!;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Motion, Run);
    }

    public void Add(Mover mover)
    {
        mover.Listed = true;
        _all.Add(mover);
    }

    private void Run()
    {
        int count = _all.Count;
        for (int i = 0; i < count; i++)
        {
            var mover = _all[i];
            if (!mover.IsShown)
            {
                mover.Moving &= !mover.Dead;
                continue;
            } // what is hidden goes on when it is shown again
            mover.Moving = false; // until it, or somebody whom it calls, wants more
            try
            {
                mover.Moving |= mover.Advance(_host.Clock.Delta);
            }
            catch (Exception e)
            {
                _host.Log.Exception(e, mover.ToString());
            }
        }
        _all.RemoveAll(static m => !(m.Listed = m.Moving));
    }
}
