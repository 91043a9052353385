// A cloud is lit as one body, however many balls it is made of, and ends in nothing at its foot.
// coordinate: how high in the cloud from 0 to 1, and how far across it from -1 to 1. Strength: how much of its colour it has.
#include mist

#vertex
uniform vec4 Tint, Strength;
uniform sampler2D _GFXABTexture;
out vec3 air, cloud;
out float shows;
void vertex() {
  vec3 p = world(position), n = turned(normal);
  p.x += .25*sin(_GDrift.x*.07 + Parts[0][3][2]);
  place(p);
  float light = .15 + .9*coordinate.x + .22*coordinate.y*_GSkyFwd.x + .12*dot(n, _GSun.xyz);
  float open = textureLod(_GFXABTexture, (p.xz + _GUVOffset.xy)*_GUV.xy*.5 + .25, 0.).r;             // less under an island
  shows = clamp(light*mix(.35, 1., open), 0., 1.) * smoothstep(0., .45, coordinate.x) * Strength.x;
  air = ramp(_GFXB_RampTexture, inWindow(gl_Position));
  cloud = mix(_GCloud.rgb, Tint.rgb, Tint.a);
}

#fragment
in vec3 air, cloud;
in float shows;
void fragment() { pixel = vec4(mix(air, cloud, shows), 1.); }
