// A glow that faces the view. Position: corner, and how near to the viewer; normal: speed, phase and size of its flicker;
// coordinate: power and strength; alpha: how much the flicker changes its light.
#include mist

#vertex
out vec3 tone;
out vec2 corner;
out float power;
void vertex() {
  vec3 middle = world(vec3(0.)), way = normalize(_GCamera.xyz - middle), right = normalize(cross(vec3(0., 1., 0.), way)),
      up = cross(way, right);
  float wave = sin((_GTime.x*normal.x + normal.y)*6.2832 + middle.x) + .4*sin((_GTime.x*normal.x*2.3 + normal.y)*6.2832);
  vec2 p = position.xy*(1. + normal.z*wave);
  corner = sign(position.xy);
  power = coordinate.x;
  tone = color.rgb*coordinate.y*(1. + color.a*wave);
#ifdef FOG_OF_WAR
  tone *= textureLod(_GFogOfWarTex, inPlace(middle), 0.).g;
#endif
  place(middle + right*p.x + up*p.y + way*position.z);
}

#fragment
in vec3 tone;
in vec2 corner;
in float power;
void fragment() { pixel = vec4(tone, pow(max(0., 1. - length(corner)), 1. + power)); }
