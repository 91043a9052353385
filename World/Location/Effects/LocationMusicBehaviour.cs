using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.World.Location.Effects;

/// <summary>The tune of the act: its beginning once, then its body around and around, without a gap between them.</summary>
public sealed class LocationMusicBehaviour : Component
{
    private const float Volume = .55f;

    protected override void OnStart()
    {
        Source intro = Piece("act1-intro", loop: false), body = Piece("act1-body", loop: true);
        double begin = Host.Get<Sounds>().Time + .1;
        intro.PlayAt(begin);
        body.PlayAt(begin + intro.Clip!.Length);
    }

    private Source Piece(string clip, bool loop) => Object.Add<Source>(s => (s.Clip, s.Loop, s.Volume, s.Group) = (Host.Get<Assets>().Get<SoundClip>(clip), loop, Volume, SoundGroup.Music));
}
